import type { Id } from '../../records/fields'
import { succeeded, type Answer } from '../../services/api'
import { refresh, type RefreshEvent } from '../../services/events'
import { goBack } from '../../services/navigation'
import { showToast } from '../../services/toast'
import { ask } from '../ask'
import { Button } from '../Button'
import { useGoBack } from '../screenContext'
import { useUploading } from '../uploads'

interface Outcome {
  /** The list that shows the record. */
  refreshes?: RefreshEvent
  /** The toast after a success; mostly the closing screen says enough. */
  success?: string
  failure?: string
  /**
   * Where a success leads; without it, one screen back. A form that was opened from a detail leads past it to
   * the list, or hands it the new values: the detail still has the old ones.
   */
  leave?: () => void
}

/** Ends a save or a delete: tells the list and leaves or, after a failure, says so and changes nothing. */
export const conclude = (answer: Answer | undefined, { refreshes, success, failure, leave = goBack }: Outcome) => {
  if (!succeeded(answer)) return showToast(failure ?? '保存失败，请检查网络')
  if (success) showToast(success)
  if (refreshes) refresh(refreshes)
  leave()
}

interface SaveButtonProps extends Outcome {
  title?: string
  disabled?: boolean
  save: () => Promise<Answer | undefined>
}

export const SaveButton = ({ title = '确定', disabled, save, ...outcome }: SaveButtonProps) => {
  const uploading = useUploading()
  const leave = useGoBack()
  const press = async () => conclude(await save(), { leave, ...outcome })
  return <Button title={title} disabled={disabled || uploading} onPress={press} />
}

interface Question {
  title: string
  message: string
  buttons?: [string, string]
}

interface DeleteButtonProps extends Outcome {
  /** Without an id there is nothing to delete, and no button. */
  id: Id | null | undefined
  remove: (key: { ID$eq: Id }) => Promise<Answer | undefined>
  /** null deletes without asking. */
  question?: Question | null
}

export const DeleteButton = ({
  id,
  remove,
  question = { title: '温馨提示', message: '删除后不可恢复，是否删除？' },
  failure = '删除失败！',
  ...outcome
}: DeleteButtonProps) => {
  const leave = useGoBack()
  return id ? (
    <Button
      title="删除"
      tone="danger"
      onPress={async () => {
        if (question && (await ask({ buttons: ['稍后再说', '确定'], ...question })) !== 1) return
        conclude(await remove({ ID$eq: id }), { failure, leave, ...outcome })
      }}
    />
  ) : null
}

/** How the forms ask that delete what they edit. */
export const deletionInForm = {
  question: { title: '提醒', message: '您将删除该项，删除后不可恢复' },
  failure: '删除失败，请检查网络',
}
