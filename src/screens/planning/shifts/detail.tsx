/*
 * Shows one shift of a line with the places on it, deletes the shift or a single place, and
 * provides the forms that edit either. The detail screen starts from the navigation parameter,
 * lays the freshly read row over it, and reads both shift and places again when the user comes
 * back from a form. The shift form works on typed text, which has to pass as a real day or time
 * before anything is sent. The place form finds an employee by name and serves both new and
 * existing places.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { IconButton } from '../../../components/IconButton'
import {
  act,
  ActionButton,
  DeleteButton,
  InfoRow,
  Missing,
  Page,
  SaveButton,
  SearchBar,
  Section,
  step,
  TextRow,
  useForm,
  useRows,
  useSubmit,
} from '../../../components/kit'
import { plainLetters } from '../../../components/Input'
import { RadioGroup } from '../../../components/RadioGroup'
import { useReturn } from '../../../components/screenContext'
import { TextButton } from '../../../components/TextButton'
import { colors, sizes } from '../../../components/theme'
import { unchanged } from '../../../models'
import { labelOf, type Id } from '../../../records/fields'
import type { EmployeeRecord } from '../../../records/people'
import { shifts, type ShiftArrangement, type ShiftOperator } from '../../../records/planning'
import { formatDate, formatDateTime, toDate } from '../../../services/dates'
import { navigate, type ScreenProps } from '../../../services/navigation'
import {
  putShiftArrange,
  putShiftOperator,
  removeShiftArrange,
  removeShiftOperator,
} from '../../../services/operations/planning'
import { showToast } from '../../../services/toast'
import { shiftName } from './weeks'

const failure = '操作失败，请重新尝试'

/** One shift of a line and the places on it. */
export function ComArrangeDetail({ params }: ScreenProps<'ComArrangeDetail'>) {
  const { id } = params
  const saved = useRows('shiftArrange', { ID$eq: id })
  const places = useRows('shiftOperator', { SHIFT_ID$eq: id })
  // Shift and places are read together, for a refresh by hand as well as on return.
  const load = () => Promise.all([saved.load(), places.load()])
  // The forms write to the server and not to this screen's state, so their result shows only after
  // reading again.
  useReturn(() => void load())
  // The order of the spreads matters: the parameter fills the screen until the row arrives, the
  // saved row then overrides it, and orgName is set last so that the row cannot replace the name
  // handed over.
  const shift: ShiftArrangement = { ...params, ...saved.rows.at(0), orgName: params.orgName }
  const submit = useSubmit()
  const { scheduleDay, shiftStart, shiftEnd, shiftTeam } = shift
  // Removes the shift and then, by SHIFT_ID, all its places, so that none stays behind without a
  // shift. `shown` is the record given to the delete button and goes along as the state the user
  // saw.
  const removeShift = (key: { ID$eq: Id }, shown: ShiftArrangement) =>
    act(
      `${formatDate(scheduleDay) ?? ''} ${shiftName(shift)}${shiftTeam ?? ''}组 删除`,
      [step(removeShiftArrange, key), step(removeShiftOperator, { SHIFT_ID$eq: id })],
      shown,
    )
  // Person and station go along with the id, so the removal refers to the place as it was shown
  // and confirmed.
  const removePlace = async ({ id: placeId, realName, userId, workStation }: ShiftOperator) => {
    // A place without a person is asked about as 该岗位 instead of by name.
    const question = { message: `确定移除${realName || '该岗位'}吗？` }
    await submit(() => removeShiftOperator({ ID$eq: placeId }, { userId, workStation }), { question, failure })
    // A removal touches places alone, so the shift itself is not read again.
    await places.load()
  }
  // Editing a place passes the whole row, adding one passes only the shift's id. The place form
  // tells the two apart by whether there is an `id`.
  return (
    <Page
      onRefresh={load}
      buttons={
        <DeleteButton
          title="删除排班"
          record={{ id, scheduleDay, shiftStart, shiftEnd, shiftTeam }}
          remove={removeShift}
          failure={failure}
        />
      }
    >
      <Head title="基本信息" action="编辑" onPress={() => navigate('EditShiftArrange', shift)} />
      <InfoRow label="产线:">{shift.orgName}</InfoRow>
      <InfoRow label="班组:">{shift.shiftTeam}组</InfoRow>
      <InfoRow label="日期:">{formatDate(shift.scheduleDay)}</InfoRow>
      <InfoRow label="班次:">{shiftName(shift)}</InfoRow>
      <InfoRow label="起始:">{formatDateTime(shift.shiftStart)}</InfoRow>
      <InfoRow label="结束:">{formatDateTime(shift.shiftEnd)}</InfoRow>
      <Head title="班组信息" action="添加" onPress={() => navigate('EditShiftOperator', { shiftId: id })} />
      <View style={[styles.row, styles.titles]}>
        {['姓名', '岗位', '操作'].map((title, place) => (
          <Text key={title} style={[styles.title, place < 2 ? styles.cell : styles.icons]}>
            {title}
          </Text>
        ))}
      </View>
      <Missing {...places} empty="暂无数据" />
      {places.rows.map(place => (
        <View key={place.id} style={styles.row}>
          <Text style={[styles.text, styles.cell]}>{place.realName || '待定'}</Text>
          <Text style={[styles.text, styles.cell]}>{place.workStation || '待定'}</Text>
          <View style={[styles.row, styles.icons]}>
            <IconButton icon="circle-with-minus" label="移除" color={colors.red} onPress={() => removePlace(place)} />
            <IconButton icon="edit" label="修改" size={20} onPress={() => navigate('EditShiftOperator', place)} />
          </View>
        </View>
      ))}
    </Page>
  )
}

const Head = ({ title, action, onPress }: { title: string; action: string; onPress: () => void }) => (
  <View style={styles.head}>
    <Text role="heading" style={styles.heading}>
      {title}
    </Text>
    <TextButton title={action} onPress={onPress} />
  </View>
)

/** The moment that was typed; nothing for a text that is none, or that no calendar or clock has. */
const momentOf = (typed: unknown, pattern: RegExp) => {
  const text = plainLetters(String(typed ?? ''))
  const moment = toDate(text)
  // The moment is written out again and split into its numbers, to be held against what was typed.
  const shown = formatDateTime(moment)?.match(/\d+/g)
  // Catches dates that would roll over: if 2020-02-30 became 1 March, the typed month 2 would meet
  // 3 and fail. Comparing as numbers lets 2 match 02, and only the typed parts are compared, so a
  // day alone needs no time.
  const isReal = text.match(/\d+/g)?.every((part, at) => Number(part) === Number(shown?.[at]))
  // The numbers alone would accept any separators, so the pattern has to match as well.
  return pattern.test(text) && isReal ? moment : undefined
}
/**
 * Month and day may have one digit, so 2020-2-2 is accepted.
 */
const aDay = /^\d{4}-\d\d?-\d\d?$/
const aMinute = /^\d{4}-\d\d?-\d\d? \d\d?:\d\d(:\d\d)?$/
const dayHint = '请录入日期 格式 2020-02-02'
const minuteHint = '请录入时间 格式 2020-02-02 08:00'

export function EditShiftArrange({ params: shift }: ScreenProps<'EditShiftArrange'>) {
  // The fields hold text for typing: dates formatted, the shift code as its label. A code without
  // a label starts with that of code 6.
  const form = useForm(
    putShiftArrange,
    {
      id: null,
      scheduleDay: null,
      shiftNb: null,
      shiftStart: null,
      shiftEnd: null,
    },
    {
      id: shift.id,
      scheduleDay: formatDate(shift.scheduleDay),
      shiftNb: labelOf(shifts, shift.shiftNb, shifts[6]),
      shiftStart: formatDateTime(shift.shiftStart),
      shiftEnd: formatDateTime(shift.shiftEnd),
    },
  )
  // Checks the complete values, untouched ones included, because start and end must fit together
  // even when only one was edited. Each returned text ends the attempt before form.save.
  const save = () => {
    const { values, changes } = form
    const scheduleDay = momentOf(values.scheduleDay, aDay)
    const [shiftStart, shiftEnd] = [values.shiftStart, values.shiftEnd].map(text => momentOf(text, aMinute))
    // Turns the typed label back into its code. Object keys are strings, hence the conversion to
    // numbers; a label that matches none gives undefined and is refused below.
    const shiftNb = Object.keys(shifts)
      .map(Number)
      .find(code => shifts[code] === values.shiftNb)
    if (!scheduleDay) return '请录入正确的生产日期'
    if (!shiftNb) return '请录入 早班, 中班, 晚班, 加班'
    if (!shiftStart || !shiftEnd) return '请录入正确的起始和结束时间'
    // Dates compare by their milliseconds, and equal moments are refused too. A shift from 22:00
    // to 06:00 therefore needs the next day's date in its end.
    if (shiftEnd <= shiftStart) return '结束时间须晚于起始时间'
    // Replaces the typed text of edited fields with what is stored: the code for the shift and UTC
    // strings for the times. An untouched field spreads `false` and so adds nothing here.
    return form.save({
      // as its midnight in UTC, which is the same day here
      ...('scheduleDay' in changes && { scheduleDay: `${formatDate(scheduleDay)}T00:00:00.000Z` }),
      ...('shiftStart' in changes && { shiftStart: shiftStart.toISOString() }),
      ...('shiftEnd' in changes && { shiftEnd: shiftEnd.toISOString() }),
      ...('shiftNb' in changes && { shiftNb }),
    })
  }
  return (
    <Page buttons={<ActionButton title="确定" act={save} success="操作成功" failure={failure} />}>
      <InfoRow label="产线名称">{shift.orgName}</InfoRow>
      <InfoRow label="生产班组">{shift.shiftTeam}</InfoRow>
      <TextRow label="生产日期" placeholder={dayHint} {...form.text('scheduleDay')} />
      <TextRow label="生产班次" placeholder="请录入 早班, 中班, 晚班, 加班" {...form.text('shiftNb')} />
      <TextRow label="起始时间" placeholder={minuteHint} {...form.text('shiftStart')} />
      <TextRow label="结束时间" placeholder={minuteHint} {...form.text('shiftEnd')} />
    </Page>
  )
}

/** Who works at which station. */
export function EditShiftOperator({ params: place }: ScreenProps<'EditShiftOperator'>) {
  const [person, setPerson] = useState<EmployeeRecord>()
  // A newly chosen person comes before the one stored with the place. The name is not a field of
  // the form, so it is kept beside it for display.
  const realName = person?.realName ?? place.realName
  // The parameter supplies the starting values; for a new place that is the shift's id alone. The
  // last argument builds a text from name and station, leaving out whichever is empty.
  const form = useForm(
    putShiftOperator,
    { id: undefined, shiftId: undefined, workStation: undefined, userId: undefined, userName: undefined },
    place,
    ({ workStation }) => [realName, workStation].filter(Boolean).join(' '),
  )
  const [typed, setTyped] = useState('')
  // The name last searched for, null before the first search, which also keeps the result section
  // hidden. Being separate from `typed`, it does not change the query with each key press.
  const [name, setName] = useState<string | null>(null)
  const found = useRows('employee', { REAL_NAME$like: name })
  // A new name changes the query of `found`. Setting the same name again would change nothing, so
  // that case loads explicitly.
  const search = () => {
    if (!typed) showToast('请输入人员姓名！')
    else if (typed === name) void found.load()
    else setName(typed)
  }
  // Both must be set together: `person` marks the choice and shows the name, while the form
  // carries the ids that are saved.
  const choose = (chosen: EmployeeRecord) => {
    setPerson(chosen)
    form.set({ userId: chosen.userId, userName: chosen.userName })
  }
  // Taken from the current form values, so the condition below concerns the very shift, person and
  // station about to be saved; its empty list means that no such row is expected.
  const { shiftId, userId, workStation } = form.values
  // a colleague may have put him there meanwhile
  const isFree = unchanged(
    'shiftOperator',
    { SHIFT_ID$eq: shiftId, USER_ID$eq: userId, WORK_STATION$eq: workStation },
    [],
  )
  // The condition applies only to a new place with a person. An existing place would find its own
  // row, and one without a person can clash with nobody.
  const save = () => (place.id || !userId ? form.save() : form.save({}, isFree))
  // Each choice carries the whole employee record, so `choose` needs no second lookup, and the
  // mobile number tells people of the same name apart. The text for no hits is held back while the
  // search is running or has failed.
  return (
    <Page buttons={<SaveButton save={save} failure="发送失败，请重新尝试！" />}>
      <TextRow label="岗位" placeholder="请录入" {...form.text('workStation')} />
      <InfoRow label="姓名:">{realName}</InfoRow>
      <SearchBar
        placeholder="输入人员姓名"
        maxLength={10}
        action="搜索成员"
        value={typed}
        onChangeText={setTyped}
        onSearch={search}
      />
      {name !== null && (
        <Section title="检索结果">
          <Missing {...found} />
          <RadioGroup
            choices={found.rows.map(hit => ({ label: `${hit.realName ?? ''} ${hit.mobile ?? ''}`, value: hit }))}
            value={person}
            onChange={choose}
            empty={found.busy || found.failed ? undefined : '检索结果为空'}
          />
        </Section>
      )}
    </Page>
  )
}

/**
 * `icons` resets the left padding of `row`, so it has to come after it in a style array. Its fixed
 * width keeps the 操作 title in line with the buttons below.
 */
const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: sizes.edge,
    paddingRight: 8,
    paddingTop: 8,
  },
  heading: { fontSize: sizes.text, fontWeight: '600', color: colors.text },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: sizes.touch,
    paddingLeft: sizes.edge,
    backgroundColor: colors.card,
  },
  titles: { minHeight: 32 },
  title: { fontSize: sizes.small, color: colors.label },
  text: { fontSize: sizes.text, lineHeight: 20, color: colors.text },
  cell: { flex: 1, paddingRight: 8 },
  icons: { width: 104, paddingLeft: 0, textAlign: 'center' },
})
