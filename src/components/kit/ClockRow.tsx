import { useState } from 'react'
import { TypedMomentRow } from './TypedMomentRow'

interface ClockRowProps {
  label: string
  units?: readonly [string, string]
  hints?: readonly [string, string]
  /** Seconds since midnight. */
  value: number | string | null | undefined
  onChange: (seconds: number) => void
}

/** A time of day, typed as hour and minute; a 0 stands there as an empty field. */
export function ClockRow({ units = ['点', '分'], value, onChange, ...row }: ClockRowProps) {
  const [typed, setTyped] = useState(() => {
    const minutes = Math.floor(Number(value ?? 0) / 60)
    return [Math.floor(minutes / 60), minutes % 60].map(part => (part ? String(part) : ''))
  })
  return (
    <TypedMomentRow
      {...row}
      units={units}
      values={typed}
      onChange={next => {
        setTyped(next)
        onChange(3600 * (Number(next[0]) || 0) + 60 * (Number(next[1]) || 0))
      }}
    />
  )
}
