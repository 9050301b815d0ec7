/*
 * Two forms for the tasks of a project: one creates a task and gives it to somebody, the other
 * corrects the texts of an existing one. Creating has two ways to the same end: the request button
 * sends to the chosen team member, the scan takes the owner from a code. Both lead to create,
 * which joins project, owner, deadline and starting values to the typed texts and saves them
 * through the form. Both also use the same outcome, so refreshing, failing and leaving go alike.
 */
import { useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Glyph } from '../../components/Glyph'
import {
  ActionButton,
  Choices,
  DateRow,
  LoadedChoices,
  Page,
  readMe,
  Section,
  TextRow,
  useForm,
  useRows,
  useSubmit,
} from '../../components/kit'
import { scanCode } from '../../components/scan'
import { useGoBack } from '../../components/screenContext'
import { SegmentedControl } from '../../components/SegmentedControl'
import { colors, pressed, sizes } from '../../components/theme'
import { useDeadline } from '../../components/useNow'
import { useWork } from '../../components/useWork'
import { useSlice } from '../../models'
import type { Id } from '../../records/fields'
import type { ScreenProps } from '../../services/navigation'
import { putTask } from '../../services/operations/kaizen'

interface Person {
  id?: Id | null
  name?: string | null
}

/**
 * Both forms spread these props into their inputs, so label, placeholder and the limit of 60
 * characters stay the same in creating and correcting.
 */
const toText = (label: string, placeholder: string) => ({ label, placeholder, multiline: true, maxLength: 60 })
const problem = toText('填写问题描述', '输入问题描述')
const why = toText('填写原因分析', '输入原因分析')
const action = toText('填写行动计划', '输入行动计划内容')

const ways = [
  { label: '发送请求', value: 'request' },
  { label: '扫码委派', value: 'scan' },
]

/** Asks somebody to do something for a project. */
export function NewMission({ params: project }: ScreenProps<'NewMission'>) {
  const { userId } = useSlice('login')
  // Starts as the project the screen was opened for, whose title then stands as plain text.
  // Without one, the choice below sets it.
  const [kaizenId, setKaizenId] = useState(project?.id)
  const form = useForm(putTask, { problem: '', why: '', action: '' })
  const [deadline, setDeadline] = useDeadline()
  const [way, setWay] = useState('request')
  const [owner, setOwner] = useState<Person>()
  // Follows kaizenId, so choosing another project asks for another team. Until one is chosen the
  // condition carries null.
  const team = useRows('team', { KAIZEN_ID$eq: kaizenId ?? null })
  const submit = useSubmit()
  const { busy, start } = useWork()
  const leave = useGoBack()

  const outcome = { refreshes: 'refreshTask', failure: '保存失败，请重新发送！', leave, isForm: true } as const
  // Gives back the failure text instead of an answer when the owner has no id, so a task without
  // an owner is not saved.
  const create = ({ id: ownerId, name: owner }: Person) => {
    if (!ownerId) return outcome.failure
    // The deadline goes out in milliseconds, like issueDate. Status, progress and acceptance begin
    // at 0.
    const task = { deadline: deadline.getTime(), owner, ownerId, taskStatus: 0, taskProgress: 0, isAccept: 0 }
    return form.save({ kaizenId, pmId: userId, issueDate: Date.now(), ...task })
  }
  // `refuse` answers with a text when the code holds no id and with undefined when it does. No
  // person means that nothing is submitted. Unlike the request, which gets its outcome through
  // ActionButton, this way has to call submit itself.
  const delegate = async () => {
    const wrong = '扫描失败，请将手机对准二维码重新尝试'
    const person = await scanCode('person', { wrong, refuse: ({ id }) => (id ? undefined : wrong) })
    if (person) await submit(() => create(person), outcome)
  }
  // Without a chosen member the task goes to the user himself. If readMe gives nothing, id and
  // name are undefined and create returns its failure text.
  const send = async () => {
    if (owner) return create(owner)
    const me = await readMe()
    return create({ id: me?.userId, name: me?.realName })
  }

  // The request button exists in one way only; in the other the scan symbol takes its place, and
  // `busy` disables and greys it while a scan or its saving runs.
  return (
    <Page buttons={way === 'request' && <ActionButton title="提交请求" act={send} {...outcome} />}>
      <Section title="选择目标项目">
        {project?.id ? (
          <Text style={styles.text}>{project.title}</Text>
        ) : (
          <Choices
            of="myKaizen"
            query={{ PM_ID$eq: userId, STATUS$eq: 1 }}
            choices={rows => rows.map(({ id, title }) => ({ label: title ?? '', value: id! }))}
            value={kaizenId}
            onChange={setKaizenId}
          />
        )}
      </Section>
      <TextRow {...problem} {...form.text('problem')} />
      <TextRow {...why} {...form.text('why')} />
      <TextRow {...action} {...form.text('action')} />
      <DateRow label="填写完成日期" value={deadline} onChange={setDeadline} />
      <View style={styles.ways}>
        <SegmentedControl choices={ways} value={way} onChange={setWay} />
        {way === 'scan' ? (
          <Pressable
            role="button"
            aria-label="扫描个人二维码"
            disabled={busy}
            onPress={() => void start(delegate)}
            style={state => [styles.scan, pressed(state)]}
          >
            <Glyph name="scan" size={100} color={busy ? colors.border : colors.blue} />
          </Pressable>
        ) : owner ? (
          <Text style={styles.text}>责任人： {owner.name}</Text>
        ) : (
          <LoadedChoices
            from={team}
            choices={team.rows.map(({ memberId: id, memberName: name }) => ({
              label: name ?? '',
              value: { id, name },
            }))}
            value={undefined}
            onChange={setOwner}
            empty="暂无团队配置"
          />
        )}
      </View>
    </Page>
  )
}

/** Corrects what a task says about its problem. */
export function EditTask({ params }: ScreenProps<'EditTask'>) {
  // The start object names the id and two texts; the action plan, which the creating form also
  // asks for, has no input here.
  const form = useForm(putTask, { id: null, problem: null, why: null }, params)
  return (
    <Page
      buttons={
        <ActionButton
          title="提交"
          act={form.save}
          isForm
          refreshes="refreshTask"
          success="操作成功"
          failure="操作失败，请重新尝试"
        />
      }
    >
      <TextRow {...problem} {...form.text('problem')} />
      <TextRow {...why} {...form.text('why')} />
    </Page>
  )
}

const styles = StyleSheet.create({
  text: { fontSize: sizes.text, lineHeight: 22, color: colors.text, paddingVertical: 6 },
  ways: { padding: sizes.edge, gap: 8, backgroundColor: colors.card },
  scan: { alignSelf: 'center', padding: sizes.gap },
})
