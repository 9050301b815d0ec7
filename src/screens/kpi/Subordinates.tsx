import { Cell, RecordCard, WholeList } from '../../components/kit'
import type { Subordinate } from '../../records/people'
import { querySubInfo } from '../../services/operations/people'

/** The people who report to the signed-in person. */
export const Subordinates = ({ open }: { open: (person: Subordinate) => void }) => (
  <WholeList of={querySubInfo} query={{ GMT_CREAT$orderBy: 'ASC' }} empty="您的账户下还未添加过下属信息">
    {person => (
      <RecordCard onPress={() => open(person)}>
        <Cell label="姓名">{person.realName}</Cell>
        <Cell label="电话">{person.mobile}</Cell>
        <Cell label="级别" unit="级">
          {person.positionLevel}
        </Cell>
        <Cell label="职位">{person.positionTitle}</Cell>
      </RecordCard>
    )}
  </WholeList>
)

/** What the screens about one person of a review are opened with. */
export const aboutPerson = <R extends object>({ userId, realName, orgId, positionTitle }: Subordinate, stage: R) => ({
  userId,
  realName,
  orgId,
  positionTitle,
  ...stage,
})
