import { ChoiceRow, LinePickRow, named, type Fields } from '../../components/kit'
import type { LineRef } from '../../records/production'

interface Props {
  form: Fields<LineRef>
  station: string | null | undefined
  onStation: (station: string) => void
}

/** A production line and one of its stations. */
export const LineAndStation = ({ form, station, onStation }: Props) => (
  <>
    <LinePickRow
      label="产线名称"
      chosen={form.values.lineName}
      onPick={({ lineId, lineName }) => form.set({ lineId, lineName })}
    />
    <ChoiceRow
      label="工位名称"
      title="工位名称： "
      of="lineStation"
      query={{ LINE_ID$eq: form.values.lineId }}
      choices={named('opName')}
      value={station}
      onChange={onStation}
      empty="暂无工委信息"
    />
  </>
)
