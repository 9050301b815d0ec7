import { useState } from 'react'
import type { Draft } from '../../records/fields'
import type { Answer } from '../../services/api'
import { useSaveOnce, type Save } from '../saving/bookings'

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
  /** For a switch: anything but 0 is on. */
  flag(name: keyof V): { value: boolean; onChange: (on: boolean) => void }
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
    flag: name => ({ value: Number(values[name] ?? 0) !== 0, onChange: on => put(name, on ? 1 : 0) }),
  }
}

const take = <V extends object>(start: V, record: object | undefined): V =>
  record
    ? (Object.fromEntries(
        Object.entries(start).map(([name, value]) => [name, name in record ? record[name as never] : value]),
      ) as V)
    : start

export interface FormFields<V extends object> extends Fields<V> {
  /** Back to the start values. */
  clear: () => void
  /**
   * The values without those of these fields that the user left alone. For figures that others change
   * meanwhile: an untouched stock quantity must not undo the movements made since the form was opened.
   */
  withoutUntouched: (...names: (keyof V)[]) => Partial<V>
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
  const [opened] = useState(() => take(start, record))
  const [values, setValues] = useState(opened)
  return {
    ...fieldsOf(values, some => setValues(now => ({ ...now, ...some }))),
    clear: () => setValues(start),
    withoutUntouched: (...names) => {
      const rest: Partial<V> = { ...values }
      if (record) for (const name of names) if (values[name] === opened[name]) delete rest[name]
      return rest
    },
  }
}

/** Those fields of an operation's body that a form starts with; one that it does not take is an error. */
type Sent<S, B> = { [K in keyof S]: K extends keyof B ? B[K] : 'The operation takes no such field' }

interface Form<V extends object, B> extends FormFields<V> {
  save: (more?: Partial<B>, rows?: number) => Promise<Answer | undefined>
}

/** Forms add the time at which they are saved: another one does not make another record of the same content. */
const withoutNow = (values: object) =>
  Object.fromEntries(
    Object.entries(values).filter(([, value]) => !(Math.abs(new Date(value).getTime() - Date.now()) < 60_000)),
  )

/**
 * `useFields` for the operation that saves them: `form.save()` sends the values, with whatever it is given on top.
 * A new record is stored once, also when an answer gets lost and the user presses again; for several that are sent
 * as a list in one field, `rows` says how many.
 *
 *   const form = useForm(putCustomer, { id: null, customerName: null }, params)
 */
export function useForm<B extends object, S extends Sent<S, B>>(
  operation: Save<B>,
  start: S,
  record?: { [K in keyof S]?: unknown },
): Form<Sent<S, B>, B> {
  const form = (useFields as (start: object, record?: object) => unknown)(start, record) as FormFields<Sent<S, B>>
  const store = useSaveOnce(operation)
  return {
    ...form,
    save: (more = {}, rows = 1) =>
      store({ ...form.values, ...more } as unknown as B, rows, { ...form.values, ...withoutNow(more) }),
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
