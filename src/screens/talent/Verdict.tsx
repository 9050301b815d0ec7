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
  /** A pass that stopped halfway can be finished, after this question. */
  unfinished?: string | false
  reject: [title: string, act: Act]
  pass: Act
  refreshes: readonly RefreshEvent[]
}

/** The two buttons that decide for good on what somebody applied for or claims. */
export function Verdict({ of, isOpen, unfinished, reject, pass, refreshes }: VerdictProps) {
  const { userId } = useSlice('login')
  const leave = useGoBack()
  const button = (title: string, act: Act, message: string, isOffered: boolean, tone?: 'danger') => (
    <ActionButton
      title={title}
      tone={tone}
      disabled={!isOffered || sameId(of, userId)}
      question={{ title: '提醒', message }}
      act={act}
      success="保存成功！"
      failure="保存保存失败，请检查网络！"
      refreshes={refreshes}
      leave={leave}
    />
  )
  const judging = (title: string) => `您将判定该项申请结果为‘${title}’，点击确定后无法更改`
  return (
    <>
      {button(...reject, judging(reject[0]), isOpen, 'danger')}
      {button('通过', pass, unfinished || judging('通过'), isOpen || !!unfinished)}
    </>
  )
}
