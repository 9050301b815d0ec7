import { useState } from 'react'
import type { Draft, Id } from '../../records/fields'
import { isStored, type Answer, type Basis, type Save } from '../../services/api'
import { saveOnce } from '../saving/bookings'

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

/** Start values are for a new record: a stored one shows what it holds, and what it lacks stays open. */
const take = <V extends object>(start: V, record: object): V => {
  const given = record as Partial<V>
  const isOld = 'id' in start && isStored(record)
  const entries = Object.entries(start).map(([name, value]) => {
    const held = given[name as keyof V]
    return [name, isOld ? held : (held ?? value)]
  })
  return Object.fromEntries(entries) as V
}

export interface FormFields<V extends object> extends Fields<V> {
  /**
   * What of the values is to be sent: all for a new record. Of a stored one only those that were set here, since
   * others may have changed the rest; also when one was set back, as the last answer may have got lost.
   */
  changes: Partial<V>
  /** Back to the start values. */
  clear: () => void
}

/** Those fields of a record that a form starts with; a field that the record does not have is an error. */
type Edited<S, R> = { [K in keyof S]: K extends keyof R ? Draft<R>[K] : 'The record has no such field' }

/**
 * Starts with `start`, whose keys are also the order in which the values are sent; a record that is
 * opened for editing takes the place of the start values. A row for a field that `start` lacks does not
 * compile: it would stay empty whatever the record holds.
 */
export function useFields<V extends object>(start: V): FormFields<V>
export function useFields<S extends Edited<S, R>, R extends object>(
  start: S,
  record: R | undefined,
): FormFields<Edited<S, R>>
export function useFields<V extends object>(start: V, record?: object): FormFields<V> {
  const [opened] = useState(() => (record ? take(start, record) : start))
  const [touched, setTouched] = useState<Partial<V>>({})
  const values = { ...opened, ...touched }
  // an id among the start values is that of an act, such as a report, which is sent whole
  const isEdit = isStored(values) && !isStored(start)
  return {
    ...fieldsOf(values, some => setTouched(now => ({ ...now, ...some }))),
    changes: isEdit ? touched : values,
    clear: () => setTouched(start),
  }
}

/** Those fields of an operation's body that a form starts with; one that it does not take is an error. */
type Sent<S, B> = { [K in keyof S]: K extends keyof B ? B[K] : 'The operation takes no such field' }

/** A list travels as its text. */
type More<B> = { [K in keyof B]?: B[K] | readonly unknown[] }

interface Form<V extends object, B> extends FormFields<V> {
  save: (more?: More<B>, ...restsOn: Basis<B>) => Promise<Answer | undefined>
}

/**
 * `useFields` for the operation that saves them: `form.save()` sends their `changes`, with whatever it is given on top.
 * Where nothing was touched there is nothing to send. A new record is stored once, also when an answer gets lost and
 * the user presses again; with a list on top there are as many new records as it has entries. What the save rests on
 * comes last.
 *
 *   const form = useForm(putCustomer, { id: null, customerName: null }, params)
 */
export function useForm<B extends object, S extends Sent<S, B>>(
  operation: Save<B>,
  start: S,
  record?: { [K in keyof S]?: unknown },
): Form<Sent<S, B>, B> {
  const form = (useFields as (start: object, record?: object) => unknown)(start, record) as FormFields<Sent<S, B>>
  return {
    ...form,
    save: async (more = {}, ...restsOn) => {
      const [item] = Object.values(more).find(Array.isArray) ?? []
      const added = Object.fromEntries(
        Object.entries(more).map(([name, value]) => [name, Array.isArray(value) ? JSON.stringify(value) : value]),
      )
      const { id } = form.values as { id?: Id | null }
      const changes = { ...form.changes, ...added }
      if (isStored({ id }) && Object.values(changes).every(value => value === undefined)) return { code: 200 }
      const body = { ...(id && { id }), ...changes } as unknown as B
      const send = (decision: B) => operation(decision, ...restsOn)
      return saveOnce(Object.assign(send, { path: operation.path }), body, { ...item, ...body })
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
