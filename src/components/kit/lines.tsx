import { useEffect } from 'react'
import { fetchList, getState, readRows, useList } from '../../models'
import { sameId, type Id } from '../../records/fields'
import type { OrgUnit } from '../../records/people'
import { shared } from '../shared'
import { called } from './Choices'
import { PickRow } from './pickers'
import { InfoRow, RadioRow } from './rows'

/** Also those that were abolished: records of their time still belong to them. */
const everyLine = shared<readonly OrgUnit[]>([])

let asked = 0
const load = () => {
  void readRows('org', { ORG_TYPE$eq: 6 }).then(units => units && everyLine.set(units))
  return fetchList('line')
}

/** The production lines, loaded anew when a screen opens; what a screen shows of them together asks once. */
export function useLines() {
  const { rows, busy, failed, reason } = useList('line')
  useEffect(() => {
    const { lineData, failed: hasFailed } = getState().line
    if (lineData.length && !hasFailed && Date.now() - asked < 5000) return
    asked = Date.now()
    void load()
  }, [])
  return { lines: rows, loading: { busy, failed, reason, load } }
}

/** The name of a line by its id, also of one that was abolished; nothing while the line is not known. */
export function useLineName() {
  const { lines } = useLines()
  const units = everyLine.use()
  return (id: Id | null | undefined) =>
    lines.find(line => sameId(line.lineId, id))?.lineName ?? units.find(unit => sameId(unit.id, id))?.orgName
}

const noLines = '暂无产线信息'

interface LineRowProps {
  label?: string
  value: Id | null | undefined
  onChange: (line: Id) => void
  empty?: string
}

/** A line chosen in the row itself, as filters do. */
export const LineRow = ({ label = '所属产线： ', empty = noLines, value, onChange }: LineRowProps) => {
  const { lines, loading } = useLines()
  return (
    <RadioRow
      label={label}
      from={loading}
      choices={lines.map(line => ({ label: line.lineName ?? '', value: line.lineId ?? '' }))}
      value={value}
      onChange={onChange}
      empty={empty}
    />
  )
}

interface LinePickRowProps extends Omit<LineRowProps, 'label' | 'empty' | 'onChange'> {
  label: string
  title?: string
  onChange: (line: Id, name: string) => void
  closes?: boolean
}

/** A line chosen in a panel, as forms do. */
export const LinePickRow = ({ title = '所属产线： ', value, onChange, ...row }: LinePickRowProps) => {
  const { lines, loading } = useLines()
  const nameOf = useLineName()
  return (
    <PickRow
      {...row}
      title={title}
      from={loading}
      chosen={nameOf(value)}
      choices={called(lines, line => line.lineName)}
      onChange={({ lineId, lineName }) => onChange(lineId!, lineName ?? '')}
      empty={noLines}
    />
  )
}

/** The line of a record, which knows it by its id. */
export const LineInfoRow = ({ label = '产线名称', id }: { label?: string; id: Id | null | undefined }) => (
  <InfoRow label={label}>{useLineName()(id)}</InfoRow>
)
