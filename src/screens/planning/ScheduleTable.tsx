import { DataTable } from '../../components/kit'
import type { MpsRow } from '../../records/planning'
import { formatDate } from '../../services/dates'

/** Runs and set-ups as they are planned: the day, the place in it, seconds and pieces. */
export const ScheduleTable = ({ rows, place = '生产序列' }: { rows: readonly MpsRow[]; place?: string }) => (
  <DataTable
    rows={rows}
    columns={[
      ['生产日期', row => formatDate(row.scheduleDay), 1.3],
      [place, row => row.prdSequence],
      ['计划时长', row => row.scheduleLength],
      ['计划数量', row => row.scheduleAmount],
    ]}
  />
)
