import { useLayoutEffect, useState } from 'react'
import { dispatch, fetchList, useList, type FilterOf, type ListName, type RowOf } from '../../models'
import { RadioGroup, type Choice } from '../RadioGroup'
import { Failed } from './CardList'
import { Panel } from './Panel'
import { OpenRow } from './rows'
import { Section } from './Section'

/** All rows of a list. Those of a narrowed one are never what the store still holds for another question. */
export function useRows<N extends ListName>(model: N, query?: FilterOf<N>) {
  const load = () => fetchList(model, query)
  const key = JSON.stringify(query)
  // before the screen is drawn, or it would flash the old rows
  useLayoutEffect(() => {
    if (query) void dispatch({ type: `${model}/clear` } as Parameters<typeof dispatch>[0])
    void load()
    // eslint-disable-next-line react/exhaustive-deps
  }, [model, key])
  return { ...useList(model), load }
}

/** Records that are chosen by a name and stored by it. */
export const named =
  <K extends string>(field: K) =>
  (rows: readonly { [F in K]?: string | null }[]) =>
    rows.map(row => ({ label: row[field] ?? '', value: row[field] ?? '' }))

interface Props<N extends ListName, V> {
  model: N
  query?: FilterOf<N>
  choices: (rows: RowOf<N>[]) => readonly Choice<V>[]
  value: V | null | undefined
  onChange: (value: V) => void
  /** What stands there when there is nothing to choose from. */
  empty?: string
}

/** A choice from records that are loaded for it. */
export function Choices<N extends ListName, V>({ model, query, choices, empty, ...group }: Props<N, V>) {
  const { rows, busy, failed, load } = useRows(model, query)
  return (
    <>
      {failed && <Failed onRetry={load} />}
      <RadioGroup choices={choices(rows)} empty={busy || failed ? undefined : empty} {...group} />
    </>
  )
}

type RowProps<N extends ListName, V> = Props<N, V> & { label: string; title?: string }

/** The same in a panel, below a row that shows what was chosen. */
export function ChoiceRow<N extends ListName, V extends string>({ label, title = label, ...group }: RowProps<N, V>) {
  const [open, setOpen] = useState(false)
  return (
    <>
      <OpenRow label={label} chosen={group.value} onPress={() => setOpen(true)} />
      <Panel visible={open} onClose={() => setOpen(false)}>
        <Section title={title}>
          <Choices {...group} />
        </Section>
      </Panel>
    </>
  )
}
