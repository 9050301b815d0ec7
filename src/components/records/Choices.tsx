import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { readRows, type FilterOf, type ListName, type RowOf } from '../../models'
import { RadioGroup, type Choice } from '../RadioGroup'
import { sizes } from '../theme'
import { Failed } from './CardList'

/**
 * The rows that answer a question of this screen alone: a list elsewhere that shows the same kind of
 * record keeps its own. `load` asks again.
 */
export function useRows<N extends ListName>(model: N, query?: FilterOf<N>) {
  const question = JSON.stringify([model, query])
  const [found, setFound] = useState<{ question: string; rows?: RowOf<N>[] }>()
  const newest = useRef(0)
  const load = async () => {
    const turn = ++newest.current
    const rows = await readRows(model, query)
    if (turn === newest.current) setFound({ question, rows })
  }
  const ask = useEffectEvent(() => void load())
  useEffect(() => ask(), [question])

  const busy = found?.question !== question
  return { rows: (!busy && found.rows) || [], busy, failed: !busy && !found.rows, load }
}

/** Records that are chosen by a name and stored by it. */
export const named =
  <K extends string>(field: K) =>
  (rows: readonly { [F in K]?: string | null }[]) =>
    rows.map(row => ({ label: row[field] ?? '', value: row[field] ?? '' }))

export interface ChoicesProps<N extends ListName, V> {
  model: N
  query?: FilterOf<N>
  choices: (rows: RowOf<N>[]) => readonly Choice<V>[]
  value?: V | number | null
  onChange: (value: V) => void
  /** What stands there when there is nothing to choose from. */
  empty?: string
}

/** A choice from records that are loaded for it. */
export function Choices<N extends ListName, V>(props: ChoicesProps<N, V>) {
  const { model, query, choices, value, onChange, empty } = props
  const { rows, busy, failed, load } = useRows(model, query)
  return (
    <View style={busy && styles.place}>
      {failed && <Failed onRetry={load} />}
      <RadioGroup
        choices={choices(rows)}
        value={value}
        onChange={onChange}
        empty={busy || failed ? undefined : empty}
      />
    </View>
  )
}

// what stands below does not jump further than it must when the choices come
const styles = StyleSheet.create({ place: { minHeight: sizes.touch } })
