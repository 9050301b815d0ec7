import { useState } from 'react'
import { useFault } from '../faults'
import { TypedMomentRow } from './TypedMomentRow'

interface ClockRowProps {
  label: string
  units?: readonly [string, string]
  hints?: readonly [string, string]
  /** Seconds since midnight. */
  value: number | string | null | undefined
  onChange: (seconds: number) => void
}

const secondsOf = ([hours, minutes]: readonly string[]) => 3600 * (Number(hours) || 0) + 60 * (Number(minutes) || 0)

/** A time of day, typed as hour and minute; a 0 stands there as an empty field. */
export function ClockRow({ label, units = ['点', '分'], value, onChange, ...row }: ClockRowProps) {
  const [typed, setTyped] = useState(() => {
    const minutes = Math.floor(Number(value ?? 0) / 60)
    return [Math.floor(minutes / 60), minutes % 60].map(part => (part ? String(part) : ''))
  })
  const isInDay = typed.every(part => /^\d*$/.test(part)) && Number(typed[1]) < 60 && secondsOf(typed) <= 86400
  useFault(label, !isInDay && '应为00:00至24:00')
  return (
    <TypedMomentRow
      {...row}
      label={label}
      units={units}
      values={typed}
      onChange={next => {
        setTyped(next)
        onChange(secondsOf(next))
      }}
    />
  )
}
