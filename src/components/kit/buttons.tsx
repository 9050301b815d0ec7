import type { Id } from '../../records/fields'
import type { Answer } from '../../services/api'
import { ask } from '../ask'
import { Button } from '../Button'
import { useGoBack } from '../screenContext'
import { useUploads } from '../uploads'
import { useSubmit, type Outcome, type Result } from '../saving/submit'

interface Question {
  title: string
  message: string
  buttons?: [string, string]
}

const isSure = async (question: Question) => (await ask({ buttons: ['稍后再说', '确定'], ...question })) === 1

interface ActionButtonProps extends Outcome {
  title: string
  disabled?: boolean
  tone?: 'primary' | 'danger' | 'plain'
  /** Asked before anything is sent. */
  question?: Question | null
  /** A text that it returns is shown, and nothing counts as sent. */
  act: () => Result | Promise<Result>
}

const Act = ({ title, disabled, tone, question, act, ...outcome }: ActionButtonProps) => {
  const submit = useSubmit()
  const press = async () => {
    if (!question || (await isSure(question))) await submit(act, outcome)
  }
  return <Button title={title} tone={tone} disabled={disabled} onPress={press} />
}

/** Does one thing with the backend and stays on the screen, unless `leave` says otherwise. */
export const ActionButton = (action: ActionButtonProps) => {
  const { isUploading } = useUploads()
  return <Act {...action} disabled={action.disabled || isUploading} />
}

type SaveButtonProps = Omit<ActionButtonProps, 'title' | 'act'> & {
  title?: string
  save: ActionButtonProps['act']
}

/**
 * Ends a form. Without `leave` a success closes the screen; a form that was opened from a detail leads past it to
 * the list, or hands it the new values: the detail still has the old ones.
 */
export const SaveButton = ({ title = '确定', save, ...action }: SaveButtonProps) => (
  <ActionButton title={title} act={save} leave={useGoBack()} isForm {...action} />
)

interface DeleteButtonProps extends Outcome {
  title?: string
  disabled?: boolean
  /** Without an id there is nothing to delete, and no button. */
  id: Id | null | undefined
  remove: (key: { ID$eq: Id }) => Promise<Answer | undefined>
  /** null deletes without asking. */
  question?: Question | null
}

export const DeleteButton = ({
  title = '删除',
  disabled,
  id,
  remove,
  question = { title: '温馨提示', message: '删除后不可恢复，是否删除？' },
  failure = '删除失败！',
  ...outcome
}: DeleteButtonProps) => {
  const leave = useGoBack()
  const action = { question, failure, leave, ...outcome }
  return id ? (
    <Act title={title} disabled={disabled} tone="danger" act={() => remove({ ID$eq: id })} {...action} />
  ) : null
}

/** How the forms ask that delete what they edit. */
export const deletionInForm = {
  question: { title: '提醒', message: '您将删除该项，删除后不可恢复' },
  failure: '删除失败，请检查网络',
}
