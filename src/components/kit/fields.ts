import { useState } from 'react'
import type { Id } from '../../records/fields'
import { isStored, type Answer, type Basis, type Save } from '../../services/api'
import { nameOf } from '../../services/contents'
import { act, step } from '../saving/acts'

/** What a text input needs; a stored 0 shows as an empty input. */
interface TextInputProps {
  value: string
  onChangeText: (text: string) => void
}

interface ChoiceProps<T> {
  value: T
  onChange: (value: NonNullable<T>) => void
}

/**
 * The values that a form, a filter or one block of a batch is filling in. Typed values stay text, a
 * choice is its code: the values are sent to the backend as they stand.
 */
export interface Fields<V extends object> {
  values: V
  set(some: Partial<V>): void
  text(name: keyof V): TextInputProps
  choice<K extends keyof V>(name: K): ChoiceProps<V[K]>
  /** For a switch: anything but 0 is on. What is missing counts as `unset`. */
  flag(name: keyof V, unset?: 0 | 1): { value: boolean; onChange: (on: boolean) => void }
}

export const fieldsOf = <V extends object>(values: V, set: (some: Partial<V>) => void): Fields<V> => {
  const put = (name: keyof V, value: unknown) => set({ [name]: value } as Partial<V>)
  return {
    values,
    set,
    text: name => ({
      value: values[name] === 0 ? '' : String(values[name] ?? ''),
      onChangeText: text => put(name, text),
    }),
    choice: name => ({ value: values[name], onChange: value => put(name, value) }),
    flag: (name, unset = 0) => ({ value: Number(values[name] ?? unset) !== 0, onChange: on => put(name, on ? 1 : 0) }),
  }
}

interface FieldsWithStart<V extends object> extends Fields<V> {
  /** What was set since they were opened. */
  touched: Partial<V>
  /** Back to the start values. */
  clear: () => void
}

/** Starts with `start`, whose keys are also the order in which the values are sent, or as they were `opened`. */
export const useFields = <V extends object>(start: V, opened = start): FieldsWithStart<V> => {
  const [first] = useState(opened)
  const [touched, setTouched] = useState<Partial<V>>({})
  return {
    ...fieldsOf({ ...first, ...touched }, some => setTouched(now => ({ ...now, ...some }))),
    touched,
    clear: () => setTouched(start),
  }
}

/** Start values are for a new record: a stored one shows what it holds, and what it lacks stays open. */
const take = <V extends object>(start: V, record: { [K in keyof V]?: unknown }) => {
  const isOld = 'id' in start && isStored(record)
  const names = Object.keys(start) as (keyof V)[]
  return Object.fromEntries(names.map(name => [name, isOld ? record[name] : (record[name] ?? start[name])])) as V
}

/** Those fields of an operation's body that a form starts with; one that it does not take is an error. */
type Sent<S, B> = { [K in keyof S]: K extends keyof B ? B[K] : 'The operation takes no such field' }

/** A list travels as its text. */
type More<B> = { [K in keyof B]?: B[K] | readonly unknown[] }

interface Form<V extends object, B> extends Omit<FieldsWithStart<V>, 'touched'> {
  /**
   * What of the values is to be sent: all for a new record. Of a stored one only those that were set here, since
   * others may have changed the rest; also when one was set back, as the last answer may have got lost.
   */
  changes: Partial<V>
  save: (more?: More<B>, ...restsOn: Basis<B>) => Promise<Answer | undefined>
}

/**
 * `useFields` for the operation that saves them: `form.save()` sends their `changes`, with whatever it is given on top.
 * Where nothing was touched there is nothing to send. A new record is stored once, also when an answer gets lost and
 * the user presses again; with a list on top there are as many new records as it has entries. What the save rests on
 * comes last. A row for a field that `start` lacks does not compile: it would stay empty whatever the record holds.
 *
 *   const form = useForm(putCustomer, { id: null, customerName: null }, params)
 *
 * A report about a stored record is sent whole: `form.save(form.values)`. `called` is for a record whose own fields say less
 * than its list.
 */
export function useForm<B extends object, S extends Sent<S, B>>(
  operation: Save<B>,
  start: S,
  record?: { [K in keyof S]?: unknown },
  called: (values: Sent<S, B>) => string = values => nameOf(values) || nameOf(record ?? {}),
): Form<Sent<S, B>, B> {
  const { touched, ...form } = useFields<Sent<S, B>>(start, record && take(start, record))
  const { id } = form.values as { id?: Id | null }
  const changes = isStored({ id }) ? touched : form.values
  return {
    ...form,
    changes,
    save: async (more = {}, ...restsOn) => {
      const added = Object.entries(more).map(([name, value]) => [
        name,
        Array.isArray(value) ? JSON.stringify(value) : value,
      ])
      const sent = { ...changes, ...Object.fromEntries(added) }
      if (isStored({ id }) && Object.values(sent).every(value => value === undefined)) return { code: 200 }
      const body = { ...(id && { id }), ...sent } as unknown as B
      // of a record that is changed only the changes are sent, and these seldom name it
      return act(called({ ...form.values, ...sent }), [step(operation, body)], ...restsOn)
    },
  }
}

/** The blocks of a batch form; each is filled in like a small form of its own. */
export function useItems<V extends object>(start: V[]) {
  const [items, setItems] = useState(start)
  return {
    items,
    add: (item: V) => setItems(now => [...now, item]),
    fields: (index: number): Fields<V> =>
      fieldsOf(items[index], some =>
        setItems(now => now.map((item, at) => (at === index ? { ...item, ...some } : item))),
      ),
  }
}
