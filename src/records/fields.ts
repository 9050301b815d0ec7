/**
 * Every record of the backend is described once, as a table of its fields. The app takes its types
 * from these tables, the stand-in backend its columns.
 */
export type Id = number | string

/**
 * `time` travels as milliseconds or as date text, whichever the field's writer chose, `flag` as true and
 * false or as 1 and 0.
 */
export type Kind = 'id' | 'number' | 'text' | 'time' | 'flag'
export type FieldKinds = Record<string, Kind>

type Value<K extends Kind> = K extends 'id'
  ? Id
  : K extends 'number'
    ? number
    : K extends 'time'
      ? number | string
      : K extends 'flag'
        ? boolean | number
        : string

/** Every record also has these two; the backend keeps them. */
export const moments = { gmtCreat: 'time', gmtModified: 'time' } satisfies FieldKinds

export type RecordOf<F extends FieldKinds> = {
  [K in keyof F | keyof typeof moments]?: (K extends keyof F ? Value<F[K]> : Value<'time'>) | null
}

/** A record as a form holds it: a typed number is still text, the backend turns it into a number. */
export type Draft<R> = { [K in keyof R]?: R[K] | string | null }

type Snake<T extends string> = T extends `${infer Head}${infer Tail}`
  ? `${Uppercase<Head>}${Tail extends Uncapitalize<Tail> ? '' : '_'}${Snake<Tail>}`
  : ''

/** The backend's column of a field: `locationNb` is LOCATION_NB. */
export type Column<R> = Snake<keyof R & string>
export const columnOf = (field: string) =>
  // the one that does not follow its field
  field === 'username' ? 'USER_NAME' : field.replace(/[A-Z]/g, '_$&').toUpperCase()

/** Ids come as numbers or as text, depending on the service that sends them. */
export const sameId = (a: Id | null | undefined, b: Id | null | undefined) =>
  a != null && b != null && String(a) === String(b)

/** What a field holds as a number: nothing when it is empty, or holds a text that is none. */
export const numberOf = (value: unknown) => {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined
}

/**
 * Binary fractions add up to 0.30000000000000004, and 20.3 - 20.1 leaves 0.1999999999999993. Whatever lies so near to a
 * figure of six decimals is meant to be it; a third stays a third.
 */
export const exact = (figure: number) => {
  const rounded = Number(Number(figure.toPrecision(15)).toFixed(6))
  return Math.abs(figure - rounded) < 1e-9 * Math.max(1, Math.abs(figure)) ? rounded : figure
}

/** What some records come to; an empty amount counts nothing. */
export const total = <R>(rows: readonly R[], amountOf: (row: R) => unknown) =>
  exact(rows.reduce((sum, row) => sum + (numberOf(amountOf(row)) ?? 0), 0))

/** The text of a stored code; codes come as numbers or as text. */
export const labelOf = (
  labels: Readonly<Record<number, string>>,
  code: number | string | null | undefined,
  other = '',
) => (code == null || code === '' ? other : (labels[Number(code)] ?? other))

export const yesNo = (flag: unknown) => (Number(flag) === 1 ? '是' : '否')

/** The codes with their texts, for a choice between them. */
export const choicesOf = (labels: Readonly<Record<number, string>>) =>
  Object.entries(labels).map(([code, label]) => ({ label, value: Number(code) }))
