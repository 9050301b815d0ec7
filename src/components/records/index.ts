export { AddLink, BatchItems } from './BatchItems'
export { CardList, Empty } from './CardList'
export { CodeLink } from './CodeLink'
export { fieldsOf, numbered, useFields, useItems, type Fields } from './fields'
export { DeleteButton, Heading, Page, SaveButton, useAddButton, useEditButton } from './Page'
export { LoadMoreFooter, PagedList, WholeList } from './PagedList'
export { Panel } from './Panel'
export { Cell, RecordCard } from './RecordCard'
export {
  InfoRow,
  LineRow,
  OpenRow,
  PickRow,
  RadioRow,
  Row,
  SearchRow,
  SwitchRow,
  TextRow,
  useLineName,
  useLines,
} from './rows'
