/*
 * One form serves two cases: without params it creates a regular-meeting project with the user as
 * its leader and goes on to the invitations, with params it changes the stored project and goes
 * back. The id in the form values decides which kind of save runs, so it has to be set as soon as
 * the first save succeeds.
 */
import { DateRow, Heading, Page, readMe, SaveButton, TextRow, useForm } from '../../components/kit'
import { useGoBack } from '../../components/screenContext'
import { useNow } from '../../components/useNow'
import type { Id } from '../../records/fields'
import { succeeded, type Answer } from '../../services/api'
import { endOfDay } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putKaizen } from '../../services/operations/kaizen'
import { TeamEditor } from './team'

/** Sets up a project that lives on its regular meetings, or changes it. */
export function NewCI({ params }: ScreenProps<'NewCI'>) {
  const now = useNow()
  // Just a new project shows today for dates that nobody picked; a stored one without a date
  // passes null on to the row.
  const today = params ? null : now
  const form = useForm(
    putKaizen,
    {
      id: null as Id | null,
      isRegularMeeting: 1,
      status: 1,
      title: '',
      chanceDisc: '',
      object: '',
      region: '',
      startDate: null,
      endDate: null,
    },
    params,
  )
  const { title, chanceDisc, object, region, startDate, endDate } = form.values
  const goBack = useGoBack()
  const save = async () => {
    if (![title, chanceDisc, object, region].every(Boolean)) return '请将信息填写完整，再提交！'
    if (form.values.id) return form.save()
    const me = await readMe()
    if (!me) return undefined
    const pressed = new Date().toISOString()
    // Untouched dates become the moment of the press, so start and end are then the same instant;
    // the day on screen was merely shown and did not enter the form.
    const dates = { startDate: startDate ?? pressed, endDate: endDate ?? pressed }
    const answer = await form.save({ ...dates, pmName: me.realName, pmId: me.userId })
    // whoever comes back from the invitations changes this project and does not set up a second one
    if (succeeded(answer)) form.set({ id: answer.savedId })
    return answer
  }
  // The id in this closure may still be null right after the first save, so the one from the
  // answer fills in.
  const invite = ({ savedId }: Answer) => navigate('NewMember', { id: form.values.id ?? savedId, title })
  return (
    <Page
      buttons={
        <SaveButton
          title="提交"
          save={save}
          failure="保存失败，请重新发送！"
          refreshes={['refreshMyKaizen', 'refreshKz']}
          leave={params ? goBack : invite}
        />
      }
    >
      <TextRow label="例会标题:" {...form.text('title')} />
      <TextRow label="例会简介" multiline maxLength={60} {...form.text('chanceDisc')} />
      <Heading>关键指标</Heading>
      <TextRow label="目标:" maxLength={60} {...form.text('object')} />
      <TextRow label="范围:" {...form.text('region')} />
      <DateRow label="周期:" value={startDate ?? today} onChange={day => form.set({ startDate: day.toISOString() })} />
      <DateRow
        label="至"
        value={endDate ?? today}
        onChange={day => form.set({ endDate: endOfDay(day).toISOString() })}
      />
      {params && <TeamEditor project={params} />}
    </Page>
  )
}
