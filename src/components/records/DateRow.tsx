import { useState } from 'react'
import { formatDate, type Moment } from '../../services/dates'
import { DatePicker } from '../DatePicker'
import { OpenRow } from './rows'

interface Props {
  label: string
  value: Moment | null | undefined
  /** Receives the start of the day. */
  onPick: (day: Date) => void
}

export const DateRow = ({ label, value, onPick }: Props) => {
  const [open, setOpen] = useState(false)
  return (
    <>
      <OpenRow label={label} chosen={formatDate(value)} onPress={() => setOpen(true)} />
      <DatePicker visible={open} mode="date" value={value} onPick={onPick} onClose={() => setOpen(false)} />
    </>
  )
}
