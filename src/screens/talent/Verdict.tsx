import { ActionButton } from '../../components/kit'
import { useGoBack } from '../../components/screenContext'
import { useSlice } from '../../models'
import { sameId, type Id } from '../../records/fields'
import type { Answer } from '../../services/api'
import type { RefreshEvent } from '../../services/events'

type Act = () => Promise<Answer | string | undefined>

interface VerdictProps {
  /** The user id of the person whom it is about, and who does not judge. */
  of: Id | null | undefined
  /** Nobody has judged yet. */
  isOpen: boolean
  reject: [title: string, act: Act]
  pass: Act
  refreshes: readonly RefreshEvent[]
}

/** The two buttons that decide for good on what somebody applied for or claims. */
export function Verdict({ of, isOpen, reject, pass, refreshes }: VerdictProps) {
  const { userId } = useSlice('login')
  const leave = useGoBack()
  const button = (title: string, act: Act, tone?: 'danger') => (
    <ActionButton
      title={title}
      tone={tone}
      disabled={!isOpen || sameId(of, userId)}
      question={{ title: '提醒', message: `您将判定该项申请结果为‘${title}’，点击确定后无法更改` }}
      act={act}
      success="保存成功！"
      failure="保存保存失败，请检查网络！"
      refreshes={refreshes}
      leave={leave}
    />
  )
  return (
    <>
      {button(...reject, 'danger')}
      {button('通过', pass)}
    </>
  )
}
