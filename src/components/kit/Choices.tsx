import { StyleSheet, View } from 'react-native'
import type { FilterOf, RowOf, Source } from '../../models'
import { RadioGroup, type Choice, type RadioGroupProps } from '../RadioGroup'
import { sizes } from '../theme'
import { Missing } from './CardList'
import { useRows, type Loading } from './useRows'

/** Records that are chosen by a name and stored by it. */
export const named =
  <K extends string>(field: K) =>
  (rows: readonly { [F in K]?: string | null }[]) =>
    rows.map(row => ({ label: row[field] ?? '', value: row[field] ?? '' }))

/** Records that are chosen whole, by what they are called. */
export const called = <R,>(rows: readonly R[], name: (row: R, index: number) => string | null | undefined) =>
  rows.map((row, index) => ({ label: name(row, index) ?? '', value: row }))

/** Records by their names. Behind one that several have stands a further field, and the next where that is not enough. */
export const toldApart = <N extends string, R extends { [F in N]?: string | null }>(
  rows: readonly R[],
  name: N,
  ...more: N[]
) => {
  let labels = rows.map(row => String(row[name] ?? ''))
  for (const field of more) {
    const known = new Set<string>()
    const shared = new Set(labels.filter(label => known.has(label) || !known.add(label)))
    labels = labels.map((label, at) =>
      shared.has(label) && rows[at]![field] ? `${label}（${rows[at]![field]}）` : label,
    )
  }
  return called(rows, (_, index) => labels[index])
}

interface Person {
  realName?: string | null
  departmentName?: string | null
  mobile?: string | null
}

export const people = <P extends Person>(rows: readonly P[], mark = (_index: number) => '') =>
  toldApart(rows, 'realName', 'departmentName', 'mobile').map(({ label, value }, index) => ({
    label: mark(index) + label,
    value,
  }))

/** A choice between loaded records: before they are there, or when they could not be read, it is not empty. */
export const LoadedChoices = <V,>({ from, ...group }: RadioGroupProps<V> & { from?: Loading }) => {
  const isWaiting = from?.busy && group.choices.length === 0
  return (
    <View style={[styles.choices, isWaiting && styles.place]}>
      {from && <Missing {...from} rows={group.choices} />}
      <RadioGroup {...group} empty={isWaiting || from?.failed || from?.reason ? undefined : group.empty} />
    </View>
  )
}

export interface ChoicesProps<S extends Source, V> {
  of: S
  query?: FilterOf<S>
  choices: (rows: RowOf<S>[]) => readonly Choice<V>[]
  value?: V | number | null
  onChange: (value: V) => void
  /** What stands there when there is nothing to choose from. */
  empty?: string
}

/** A choice from records that are loaded for it. */
export function Choices<S extends Source, V>({ of, query, choices, value, ...rest }: ChoicesProps<S, V>) {
  const from = useRows(of, query)
  return <LoadedChoices from={from} choices={choices(from.rows)} value={value} {...rest} />
}

const styles = StyleSheet.create({
  choices: { maxWidth: '100%' },
  // what stands below does not jump further than it must when the choices come
  place: { minHeight: sizes.touch },
})
