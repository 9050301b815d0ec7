import { called, PickRow, SearchRow } from '../../components/kit'
import { competencyCategories } from '../../records/talent'
import { isTold } from '../../services/api'
import { selectPositionCompetency } from '../../services/operations/talent'
import { showToast } from '../../services/toast'

interface SubjectRowsProps {
  category: string | null | undefined
  subject: string | null | undefined
  /** Another category has other subjects: it comes without one. */
  onChange: (category: string | null, subject: string | null) => void
}

/** A subject that some position of the plant asks for, chosen within its category. */
export const SubjectRows = ({ category = null, subject, onChange }: SubjectRowsProps) => (
  <>
    <PickRow
      closes
      label="类别"
      chosen={category}
      choices={competencyCategories.map(each => ({ label: each, value: each }))}
      onChange={each => onChange(each, null)}
      empty="暂无数据"
    />
    <SearchRow
      label="科目"
      placeholder="科目名称关键字"
      chosen={subject}
      search={async keyword => {
        const answer = await selectPositionCompetency({
          sql$select: ['DISTINCT SUBJECT AS subject'],
          subject$like: keyword,
          COMPETENCY_CAT$eq: category,
        })
        if (!(category && keyword) && isTold(answer) && !answer.dataSource?.length)
          showToast(category ? '请输入关键字' : '请先选择类别')
        return answer
      }}
      choices={rows => called(rows, hit => hit.subject)}
      onChange={hit => onChange(category, hit.subject ?? null)}
    />
  </>
)
