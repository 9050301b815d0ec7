/*
 * Manages the paid leave allowances of employees in a list, a detail screen and a form. One record
 * travels through navigation from PayLeaveList to PlDetail and on to PutPl, and the later two show
 * what they were handed instead of loading it again. Both name refreshPl, the key on which the
 * list reloads.
 */
import {
  Cell,
  DeleteButton,
  InfoRow,
  keywordHint,
  Page,
  PagedList,
  PersonRow,
  RecordCard,
  SaveButton,
  TextRow,
  useEditButton,
  useFilter,
  useForm,
} from '../../components/kit'
import type { PaidLeave } from '../../records/attendance'
import { total } from '../../records/fields'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putPayLeave, queryPayLeave, removePayLeave } from '../../services/operations/attendance'
import { kinds } from './kinds'

/**
 * The list sums these four alone; marriage, maternity and paternity leave stay out. With 40
 * annual, 24 sick and 8 other hours a card shows 72, whatever those three hold.
 */
const counted = ['annualLeave', 'sickLeave', 'convalescentLeave', 'otherLeave'] as const

export function PayLeaveList() {
  const filter = useFilter(queryPayLeave)
  return (
    <PagedList
      of="payLeave"
      rowHeight={80}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshPl"
      filter={filter}
      filterRows={<TextRow label="员工姓名： " placeholder={keywordHint} {...filter.text('EMPLOYEE_NAME$eq')} />}
      empty="暂无"
    >
      {allowance => (
        <RecordCard onPress={() => navigate('PlDetail', allowance)}>
          <Cell label="姓名">{allowance.realName}</Cell>
          <Cell label="带薪假期" unit=" 工作时/年">
            {total(counted, field => allowance[field])}
          </Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

export function PlDetail({ params: allowance }: ScreenProps<'PlDetail'>) {
  useEditButton(() => navigate('PutPl', allowance))
  return (
    <Page buttons={<DeleteButton record={allowance} remove={removePayLeave} refreshes="refreshPl" />}>
      <InfoRow label="员工姓名">{allowance.realName}</InfoRow>
      {kinds.map(({ field, label }) => (
        <InfoRow key={field} label={label} unit=" 小时">
          {allowance[field]}
        </InfoRow>
      ))}
    </Page>
  )
}

/**
 * Captions and order of the form; PlDetail and MyPayLeave take theirs from kinds. A new kind of
 * leave needs an entry in both, and a starting value in PutPl.
 */
const inputs = [
  ['annualLeave', '带薪年假 (小时)'],
  ['sickLeave', '带薪病假 (小时)'],
  ['marriageLeave', '婚假（小时）'],
  ['maternityLeave', '产假（小时）'],
  ['paternityLeave', '陪护假（小时）'],
  ['convalescentLeave', '疗养假（小时）'],
  ['otherLeave', '其他假（小时）'],
] as const

export function PutPl({ params: allowance }: ScreenProps<'PutPl'>) {
  const form = useForm(
    putPayLeave,
    {
      id: null,
      userId: null,
      realName: null,
      annualLeave: null,
      sickLeave: null,
      maternityLeave: null,
      marriageLeave: null,
      paternityLeave: null,
      convalescentLeave: null,
      otherLeave: null,
    },
    allowance,
  )
  // Used after an edit, not for a new allowance: it opens the detail with the values in the form,
  // as allowance still holds the old ones.
  const toDetail = () => navigate('PlDetail', form.values as PaidLeave)
  // Name and userId must be set together: the lists show the name, but MyPayLeave finds the row by
  // userId.
  return (
    <Page buttons={<SaveButton save={form.save} refreshes="refreshPl" {...(allowance && { leave: toDetail })} />}>
      <PersonRow
        label="员工姓名"
        chosen={form.values.realName}
        placeholder="输入姓名关键字"
        mark={() => '#  '}
        onChange={({ realName, userId }) => form.set({ realName, userId })}
      />
      {inputs.map(([field, label]) => (
        <TextRow key={field} label={label} numeric {...form.text(field)} />
      ))}
    </Page>
  )
}
