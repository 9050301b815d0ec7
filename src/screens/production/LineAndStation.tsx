/*
 * Two linked pickers for a line and its station, shared by the batch forms for boms and start
 * checks. Stations are queried by the current line; picking another line clears the station, while
 * picking the same one keeps it.
 */
import { ChoiceRow, LinePickRow, named } from '../../components/kit'
import { sameId, type Id } from '../../records/fields'

interface Props {
  line: Id | null | undefined
  station: string | null | undefined
  onChange: (line: Id, station: string | null) => void
}

/** A production line and one of its stations. */
export const LineAndStation = ({ line, station, onChange }: Props) => (
  <>
    <LinePickRow
      label="产线名称"
      value={line}
      onChange={id => onChange(id, sameId(id, line) ? (station ?? null) : null)}
    />
    <ChoiceRow
      label="工位名称"
      title="工位名称： "
      of="lineStation"
      query={{ LINE_ID$eq: line }}
      choices={named('opName')}
      value={station}
      onChange={name => onChange(line!, name)}
      empty="暂无工委信息"
    />
  </>
)
