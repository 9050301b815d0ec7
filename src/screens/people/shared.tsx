import { StyleSheet, Text, View } from 'react-native'
import { ask } from '../../components/ask'
import { Button } from '../../components/Button'
import { IconButton } from '../../components/IconButton'
import { Heading, type Loading, Missing, Row, SaveButton, SwitchRow, useSubmit } from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import type { Id } from '../../records/fields'
import { isKnown, type Answer } from '../../services/api'
import type { RefreshEvent } from '../../services/events'
import type { Created } from '../../services/operations/people'
import { showToast } from '../../services/toast'

/** What can be used is green, what was taken out of use red. */
export const Status = ({ good, children }: { good: boolean; children: string }) => (
  <>
    <Text style={{ color: good ? colors.green : colors.red }}>• </Text>
    {children}
  </>
)

interface AskingSwitchProps {
  label: string
  value: boolean
  /** Asked before it is turned off, and on. */
  questions: readonly [off: string, on: string]
  onChange: (on: boolean) => void
}

export const AskingSwitch = ({ questions, onChange, ...row }: AskingSwitchProps) => {
  const turn = async (on: boolean) => {
    const answer = await ask({ title: '提示', message: questions[on ? 1 : 0], buttons: ['取消', '确定'] })
    if (answer === 1) onChange(on)
  }
  return <SwitchRow {...row} onChange={on => void turn(on)} />
}

/** Reads rows and says so when that fails. */
export const telling =
  <F, A extends Answer>(query: (filter?: F) => Promise<A | undefined>, failure: string) =>
  async (filter?: F) => {
    const answer = await query(filter)
    if (!isKnown(answer)) showToast(failure)
    return answer
  }

interface GrantsProps<G> {
  title: string
  from: Loading & { rows: G[] }
  name: (grant: G) => string | null | undefined
  question: string
  remove: (key: { ID$eq: Id }) => Promise<Answer | undefined>
  onAdd: () => void
}

/** What a role or an account has been given; each can be taken away at once. */
export function Grants<G extends { id?: Id | null }>({ title, from, name, question, remove, onAdd }: GrantsProps<G>) {
  const submit = useSubmit()
  const outcome = { question: { message: question }, success: '删除成功!', failure: '删除失败！' }
  const take = async ({ id }: G) => {
    if (id && (await submit(() => remove({ ID$eq: id }), outcome))) await from.load()
  }
  return (
    <>
      <View style={styles.heading}>
        <Heading>{title}</Heading>
        <View style={styles.add}>
          <IconButton icon="plus" label={`添加${title}`} color={colors.link} onPress={onAdd} />
        </View>
      </View>
      <Missing {...from} />
      {from.rows.map(grant => (
        <Row key={grant.id} label={name(grant) ?? ''}>
          <IconButton icon="cross" label={`删除${name(grant)}`} onPress={() => take(grant)} />
        </Row>
      ))}
    </>
  )
}

/** Above a list that one picks from. */
export const CountBar = ({ title, onPress }: { title: string; onPress: () => unknown }) => (
  <View style={styles.bar}>
    <Button title={title} onPress={onPress} />
  </View>
)

interface CreateButtonProps {
  form: {
    values: { id?: Id | null }
    set: (key: { id: Id }) => void
    save: () => Promise<Created | undefined>
  }
  refreshes: RefreshEvent
  disabled?: boolean
  /** Leads on with the key of the new record. */
  open: (id: Id) => void
}

/** Stores a new role or account. Who comes back to the form later changes what is there by then. */
export function CreateButton({ form, open, ...button }: CreateButtonProps) {
  const leave = ({ id: created, savedId }: Created) => {
    const id = (form.values.id ?? created ?? savedId)!
    form.set({ id })
    open(id)
  }
  return <SaveButton save={form.save} failure="保存失败，请检查网络！" leave={leave} {...button} />
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingRight: sizes.edge },
  /** Level with the heading, which stands nearer to what follows it. */
  add: { paddingTop: 8 },
  bar: {
    paddingHorizontal: sizes.edge,
    paddingVertical: 8,
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
})
