export { AddLink, BatchItems } from './BatchItems'
export { CardList, Empty, Failed } from './CardList'
export { ChoiceRow, Choices, named, useRows } from './Choices'
export { CodeLink } from './CodeLink'
export { DateRow } from './DateRow'
export { fieldsOf, numbered, useFields, useItems, type Fields } from './fields'
export { DeleteButton, Heading, Page, SaveButton, useAddButton, useEditButton } from './Page'
export { LoadMoreFooter, PagedList, WholeList } from './PagedList'
export { Panel } from './Panel'
export { Cell, RecordCard } from './RecordCard'
export { Section } from './Section'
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
