/*
 * Lists organisations, creates them and edits them. The list hands the whole record to the edit
 * screen, whose form starts from it. Both forms store through putOrg and name refreshOrg as their
 * refresh event, the one on which the list reloads. Editing also counts the people of the
 * organisation, so that giving it up can be tied to those counts.
 */
import { useState } from 'react'
import {
  called,
  Cell,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  SearchRow,
  TextRow,
  useAddButton,
  useFilter,
  useForm,
  useRows,
} from '../../components/kit'
import { useSlice } from '../../models'
import { labelOf, numberOf, type Id } from '../../records/fields'
import { inUse, orgStatuses } from '../../records/people'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putOrg, queryEmployee, queryOrg } from '../../services/operations/people'
import { showToast } from '../../services/toast'
import { AskingSwitch, Status } from './shared'

const failure = '保存失败，请检查网络！'

export function OrgMgn() {
  const filter = useFilter('org')
  useAddButton(() => navigate('NewOrg'))
  return (
    <PagedList
      of="org"
      rowHeight={50}
      headHeight={100}
      query={{ ORG_TYPE$orderBy: 'ASC' }}
      reloadOn="refreshOrg"
      filter={filter}
      filterRows={<TextRow label="组织级别： " numeric {...filter.text('ORG_TYPE$eq')} />}
    >
      {unit => (
        <RecordCard onPress={() => navigate('EditOrg', unit)}>
          <Cell label="组织名称">{unit.orgName}</Cell>
          <Cell label="组织级别">{unit.orgType}</Cell>
          <Cell label="组织状态">
            <Status good={Number(unit.status) === 1}>{labelOf(orgStatuses, unit.status, '正常')}</Status>
          </Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

export function NewOrg() {
  const { plantId } = useSlice('login')
  const form = useForm(putOrg, { orgName: null, parentId: null as Id | null, orgType: null })
  const [parent, setParent] = useState<string | null>()
  // Looks for a parent by its level within the user's plant. Text that is not a number sends no
  // request: the user gets a toast, and the result is code 200 without rows.
  const search = async (level: string) => {
    if (numberOf(level) !== undefined) return queryOrg({ ORG_TYPE$eq: Number(level), PLANT_ID$eq: plantId })
    showToast('请输入组织级别代码')
    return { code: 200 }
  }
  return (
    <Page buttons={<SaveButton save={form.save} refreshes="refreshOrg" failure={failure} />}>
      <TextRow label="组织名称" {...form.text('orgName')} />
      <SearchRow
        label="上级组织"
        chosen={parent}
        placeholder="请输入组织级别代码"
        search={search}
        choices={rows => called(inUse(rows), unit => unit.orgName)}
        onChange={unit => {
          // The form takes the id that is to be stored; the name is kept beside it just to be
          // shown as chosen.
          form.set({ parentId: unit.id })
          setParent(unit.orgName)
        }}
      />
      <TextRow label="组织级别" numeric {...form.text('orgType')} />
    </Page>
  )
}

/** How many people somebody looks for: with one on each page, there are as many pages. */
const countStaff = async (filter: Parameters<typeof queryEmployee>[0]) => {
  const answer = await queryEmployee({ ...filter, current_page: 1, size_page: 1 })
  const { records = [], pages = 0 } = answer?.page ?? {}
  // With 37 matches the single-record pages number 37, so the count is 37. Without records it is
  // 0, whatever pages says. A missing answer is passed on as it is, not turned into a count of 0.
  return answer && { ...answer, page: undefined, dataSource: [{ count: records.length && pages }] }
}

export function EditOrg({ params }: ScreenProps<'EditOrg'>) {
  const form = useForm(putOrg, { id: null, orgName: null, status: null, orgType: null }, params)
  // Only 0 means out of use; a null or missing status counts as in use.
  const isUsed = String(form.values.status) !== '0'
  // People can belong here by ORG_ID or by DEPARTMENT_ID, so both are counted, and both counts are
  // needed below.
  const staff = useRows(countStaff, { ORG_ID$eq: params.id }, 'refreshOrg')
  const department = useRows(countStaff, { DEPARTMENT_ID$eq: params.id }, 'refreshOrg')
  // A save that leaves the status alone needs no conditions. A changed status goes with the one
  // the screen was opened with, and switching off adds both head counts; switching on leaves them
  // out.
  const save = () => {
    if (!('status' in form.changes)) return form.save()
    // somebody may have been moved into what is given up
    return form.save(
      {},
      { status: params.status },
      ...(isUsed ? [] : [staff, department].map(people => people.unchanged('count'))),
    )
  }
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshOrg" failure={failure} />}>
      <TextRow label="组织名称" {...form.text('orgName')} />
      <AskingSwitch
        label="组织状态"
        value={isUsed}
        questions={['确定废除组织？', '确定恢复组织？']}
        onChange={on => form.set({ status: on ? 1 : 0 })}
      />
      <TextRow label="组织级别" numeric {...form.text('orgType')} />
    </Page>
  )
}
