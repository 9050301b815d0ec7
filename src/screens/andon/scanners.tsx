import { ask } from '../../components/ask'
import { act, onlyIf, step, still, useSubmit } from '../../components/kit'
import { QrScanner } from '../../components/QrScanner'
import type { Outcome } from '../../components/saving/submit'
import { useGoBack } from '../../components/screenContext'
import { readCode } from '../../records/codes'
import { sameId } from '../../records/fields'
import type { Answer } from '../../services/api'
import { pause } from '../../services/insist'
import type { ScreenProps } from '../../services/navigation'
import { putAndon, putAndonDetail, queryAndon } from '../../services/operations/andon'
import { callTitle, showMyCalls } from './calls'

const caption = '将二维码放入框内，即可自动扫描'
const invalid = '二维码无效，请将手机对准二维码重新尝试'
const wrong = '错误的二维码，请将手机对准二维码重新尝试'

const refuse = async (message: string) => {
  await ask({ title: '提示', message })
  return 'again' as const
}

/** As `useSubmit`, and resolves to what the scanner does next. */
const useSubmitScan = () => {
  const submit = useSubmit()
  return async (work: () => Promise<Answer | undefined>, outcome: Outcome) => {
    let answer: Answer | undefined
    if (await submit(async () => (answer = await work()), outcome)) return undefined
    if (answer?.code !== undefined) return 'again'
    // without a network the right code, which is still in the picture, is sent again by itself
    await pause(2000)
    return 'retry'
  }
}

/** The responder has come to the station: its code proves it, also when he has solved the problem first. */
export function AcceptAndonQR({ params: call }: ScreenProps<'AcceptAndonQR'>) {
  const submit = useSubmitScan()
  const leave = useGoBack()
  const accept = async (text: string) => {
    const station = readCode('station', text)
    if (!station || !sameId(station.lineId, call.lineId) || !sameId(station.opStation, call.stationName))
      return refuse(text ? wrong : invalid)
    const { id, responderId, endTime } = call
    return submit(() => putAndon({ id, status: 1, respondTime: Date.now() }, { responderId, endTime }), {
      refreshes: 'refreshAndonM',
      success: '签到发送成功！',
      failure: '签到发送失败!，请重新扫码！',
      leave,
    })
  }
  return <QrScanner caption={caption} onRead={accept} />
}

/** Hands a call to the colleague whose own code is scanned. */
export function PassAndonQR({ params: call }: ScreenProps<'PassAndonQR'>) {
  const submit = useSubmitScan()
  const pass = async (text: string) => {
    const colleague = readCode('person', text)
    if (!colleague?.id || !colleague.name) return refuse(invalid)
    const steps = [
      step(putAndon, { id: call.id, responderId: colleague.id }),
      ...onlyIf(
        still(queryAndon, { ID$eq: call.id }, [{ id: call.id, responderId: colleague.id }], 'responderId'),
        step(putAndonDetail, { id: call.andonDetailId, responderName: colleague.name }),
      ),
    ]
    return submit(() => act(`${callTitle(call)} 转给${colleague.name}`, steps, { responderId: call.responderId }), {
      refreshes: 'refreshAndonM',
      failure: '保存失败，请重新扫描',
      leave: showMyCalls,
    })
  }
  return <QrScanner caption={caption} onRead={pass} />
}
