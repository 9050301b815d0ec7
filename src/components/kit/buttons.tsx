import type { Id, RecordOf } from '../../records/fields'
import type { Answer } from '../../services/api'
import { Button } from '../Button'
import { useGoBack } from '../screenContext'
import { useUploads } from '../uploads'
import { useSubmit, type Outcome, type Result } from '../saving/submit'

interface ActionButtonProps extends Outcome {
  title: string
  disabled?: boolean
  tone?: 'primary' | 'danger' | 'plain'
  /** A text that it returns is shown, and nothing counts as sent. */
  act: () => Result | Promise<Result>
}

const SubmitButton = ({ title, disabled, tone, act, ...outcome }: ActionButtonProps) => {
  const submit = useSubmit()
  return <Button title={title} tone={tone} disabled={disabled} onPress={() => submit(act, outcome)} />
}

/** Does one thing with the backend and stays on the screen, unless `leave` says otherwise. */
export const ActionButton = (action: ActionButtonProps) => {
  const { isUploading } = useUploads()
  return <SubmitButton {...action} disabled={action.disabled || isUploading} />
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

interface DeleteButtonProps<R> extends Outcome {
  title?: string
  disabled?: boolean
  /** As the user sees it: once it has become something else, it stays. Without an id there is no button. */
  record: (R & { id?: Id | null }) | undefined
  remove: (key: { ID$eq: Id }, shown: R) => Promise<Answer | undefined>
}

export const DeleteButton = <R extends object>({
  title = '删除',
  disabled,
  record,
  remove,
  question = { message: '删除后不可恢复，是否删除？' },
  failure = '删除失败！',
  ...outcome
}: DeleteButtonProps<R>) => {
  const leave = useGoBack()
  if (!record?.id) return null
  const { id, gmtCreat: _, gmtModified: __, ...shown } = record as RecordOf<{ id: 'id' }>
  const act = () => remove({ ID$eq: id! }, shown as R)
  const action = { question, failure, leave, ...outcome }
  return <SubmitButton title={title} disabled={disabled} tone="danger" act={act} {...action} />
}

/** How the forms ask that delete what they edit. */
export const deletionInForm = {
  question: { title: '提醒', message: '您将删除该项，删除后不可恢复' },
  failure: '删除失败，请检查网络',
}
