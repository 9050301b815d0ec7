import { ask } from '../../components/ask'
import { failureText } from '../../components/kit'
import { QrScanner } from '../../components/QrScanner'
import { useGoBack } from '../../components/screenContext'
import { readCode } from '../../records/codes'
import { sameId } from '../../records/fields'
import { succeeded } from '../../services/api'
import { outdated } from '../../services/decisions'
import { refresh } from '../../services/events'
import type { ScreenProps } from '../../services/navigation'
import { putAndon, putAndonDetail } from '../../services/operations/andon'
import { showToast } from '../../services/toast'
import { showMyCalls } from './calls'
import { isOpen } from './progress'

const caption = '将二维码放入框内，即可自动扫描'
const invalid = '二维码无效，请将手机对准二维码重新尝试'
const wrong = '错误的二维码，请将手机对准二维码重新尝试'

const refuse = async (message: string) => {
  await ask({ title: '提示', message })
  return 'again' as const
}

const fail = (message: string) => {
  showToast(message)
  return 'again' as const
}

/** The responder has come to the station: its code proves it. */
export function AcceptAndonQR({ params: call }: ScreenProps<'AcceptAndonQR'>) {
  const goBack = useGoBack()
  const accept = async (text: string) => {
    const station = readCode('station', text)
    if (!station || !sameId(station.lineId, call.lineId) || !sameId(station.opStation, call.stationName))
      return refuse(text ? wrong : invalid)
    const answer = await putAndon({ id: call.id, status: 1, respondTime: Date.now() }, isOpen(call, 2))
    if (answer !== outdated && !succeeded(answer)) return fail(failureText(answer, '签到发送失败!，请重新扫码！'))
    showToast(answer === outdated ? outdated.msg : '签到发送成功！')
    refresh('refreshAndonM')
    goBack()
  }
  return <QrScanner caption={caption} onRead={accept} />
}

/** Hands a call to the colleague whose own code is scanned. */
export function PassAndonQR({ params: call }: ScreenProps<'PassAndonQR'>) {
  const pass = async (text: string) => {
    const colleague = readCode('person', text)
    if (!colleague?.id || !colleague.name) return refuse(invalid)
    const named = await putAndonDetail({ id: call.andonDetailId, responderName: colleague.name }, isOpen(call, 4))
    const answer = succeeded(named) ? await putAndon({ id: call.id, responderId: colleague.id }) : named
    if (answer === outdated) showToast(outdated.msg)
    else if (!succeeded(answer)) return fail(failureText(answer, '保存失败，请重新扫描'))
    refresh('refreshAndonM')
    showMyCalls()
  }
  return <QrScanner caption={caption} onRead={pass} />
}
