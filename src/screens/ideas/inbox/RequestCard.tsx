import { useRef, useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { ask } from '../../../components/ask'
import { Input } from '../../../components/Input'
import { useSubmit } from '../../../components/kit'
import { PersonBadge } from '../../../components/PersonBadge'
import { TextButton } from '../../../components/TextButton'
import { card, colors, pressed, sizes } from '../../../components/theme'
import { useWork } from '../../../components/useWork'
import { sameId, type Id } from '../../../records/fields'
import type { Answer } from '../../../services/api'
import { ageText, timeDiff2Minute, type Moment } from '../../../services/dates'

interface RequestCardProps {
  /** Who asks for what, at the left. */
  side: ReactNode
  /** Since when it waits. */
  since?: Moment | null
  question: string
  /** What can be answered, each with what it does. */
  answers: readonly (readonly [title: string, act: () => unknown])[]
  children: ReactNode
}

/** Something that waits for the user's decision; a press on it asks for that. */
export function RequestCard({ side, since, question, answers, children }: RequestCardProps) {
  const { busy, start } = useWork()
  const choose = async () => {
    const buttons = ['稍后再说', ...answers.map(([title]) => title)]
    await answers[(await ask({ title: '审批事项', message: question, buttons })) - 1]?.[1]()
  }
  return (
    <Pressable
      role="button"
      aria-busy={busy}
      onPress={() => void start(choose)}
      style={state => [card, styles.card, pressed(state), busy && styles.busy]}
    >
      {side}
      <View style={styles.lines}>
        {children}
        {!!since && <Text style={styles.age}>{ageText(timeDiff2Minute(since))}</Text>}
      </View>
    </Pressable>
  )
}

interface AskerProps {
  kind: string
  name: string | null | undefined
  color?: string
}

export const Asker = ({ kind, name, color }: AskerProps) => (
  <View style={styles.side}>
    <PersonBadge name={name} color={color} />
    <Text style={styles.kind}>{kind}</Text>
  </View>
)

/**
 * Sends the one decision on a request. It leaves the inbox at once, however long the lists take to load again;
 * resolves to whether it did.
 */
export function useDecision(failure: string) {
  const submit = useSubmit()
  const running = useRef(false)
  const [isDecided, setDecided] = useState(false)
  const decide = async (send: () => Promise<Answer | undefined>) => {
    if (running.current) return false
    running.current = true
    const isDone = !!(await submit(send, { refreshes: 'refreshCheck', success: '审批完成！', failure }))
    running.current = isDone
    setDecided(isDone)
    return isDone
  }
  return { isDecided, decide }
}

/** Why something is sent back: typed below its card, and kept when the box moves on to another one. */
export function useAdvice() {
  const [of, setOf] = useState<Id | null>()
  const [text, setText] = useState('')
  const isOpen = (id: Id | null | undefined) => sameId(of, id)
  return { text, setText, isOpen, open: setOf, close: () => setOf(undefined) }
}
export type Advice = ReturnType<typeof useAdvice>

export const AdviceBox = ({ advice, onSend }: { advice: Advice; onSend: () => Promise<unknown> }) => (
  <View style={styles.advice}>
    <Input
      autoFocus
      accessibilityLabel="建议"
      placeholder="建议"
      style={styles.input}
      clearButtonMode="while-editing"
      returnKeyType="done"
      value={advice.text}
      onChangeText={advice.setText}
      onSubmitEditing={() => void onSend()}
    />
    <TextButton title="发送" onPress={onSend} />
    <TextButton title="双击取消" color={colors.label} onPress={advice.close} />
  </View>
)

const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: sizes.gap },
  busy: { opacity: 0.4 },
  side: { alignItems: 'center', gap: 4 },
  kind: { fontSize: sizes.tiny, color: colors.faint },
  lines: { flex: 1, gap: 2 },
  age: { alignSelf: 'flex-end', fontSize: sizes.tiny, lineHeight: 18, color: colors.faint },
  advice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginHorizontal: sizes.edge,
    paddingLeft: sizes.gap,
    paddingRight: 4,
    borderTopWidth: sizes.hairline,
    borderColor: colors.line,
    backgroundColor: colors.card,
  },
  input: { flex: 1, height: sizes.touch },
})
