import { act, fieldsOf, Page, SaveButton, step, TextRow } from '../../components/kit'
import { succeeded } from '../../services/api'
import type { ScreenProps } from '../../services/navigation'
import { putAndon, putAndonDetail } from '../../services/operations/andon'
import { CallHeading, callTitle, showMyCalls } from './calls'
import { useDraft } from './drafts'
import { isOpen } from './progress'

const questions = [
  { name: 'breakdownReason', title: '填写故障原因', hint: '输入原因分析' },
  { name: 'detectMethod', title: '填写探测方法', hint: '输入探测方法' },
  { name: 'preventMeasure', title: '填写预防措施', hint: '输入预防措施' },
  { name: 'diagnoseMethod', title: '填写诊断方法', hint: '输入诊断方法' },
  { name: 'repairSteps', title: '填写修复步骤', hint: '输入修复步骤' },
] as const

type Report = Record<(typeof questions)[number]['name'], string | null>

const empty: Report = {
  breakdownReason: null,
  detectMethod: null,
  preventMeasure: null,
  diagnoseMethod: null,
  repairSteps: null,
}

/** What the responder found out ends the case. */
export function AndonReport({ params: call }: ScreenProps<'AndonReport'>) {
  const { values, set, forget } = useDraft('report', call, empty)
  const { text } = fieldsOf(values, set)
  const isComplete =
    values.breakdownReason !== null &&
    values.detectMethod !== null &&
    values.repairSteps !== null &&
    (values.preventMeasure !== null || values.diagnoseMethod !== null)

  const submit = async () => {
    // the call stays open until its report is safe
    const steps = [
      step(putAndonDetail, { id: call.andonDetailId, ...values }),
      step(putAndon, { id: call.id, status: 4 }),
    ]
    const answer = await act(`${callTitle(call)} 按灯报告`, steps, isOpen(call))
    if (succeeded(answer)) forget()
    return answer
  }

  return (
    <Page
      buttons={
        <SaveButton
          title="提交报告"
          disabled={!isComplete}
          save={submit}
          refreshes="refreshAndonM"
          failure="保存失败，请重新提交！"
          leave={showMyCalls}
        />
      }
    >
      <CallHeading call={call} />
      {questions.map(({ name, title, hint }) => (
        <TextRow key={name} label={title} placeholder={hint} multiline {...text(name)} />
      ))}
    </Page>
  )
}
