import { PickRow, useLines, type Fields } from '../../components/records'
import { dispatch, useSlice } from '../../models'
import type { Id } from '../../records/fields'

interface Props {
  form: Fields<{ lineId?: Id | null; lineName?: string | null }>
  station: string | null | undefined
  onStation: (station: string) => void
}

/** A production line and one of its stations; choosing a line loads what stations it has. */
export const LineAndStation = ({ form, station, onStation }: Props) => {
  const { lineStationData } = useSlice('lineStation')
  return (
    <>
      <PickRow
        label="产线名称"
        title="所属产线： "
        chosen={form.values.lineName}
        choices={useLines().map(line => ({ label: line.lineName ?? '', value: line }))}
        onPick={({ lineId, lineName }) => {
          form.set({ lineId, lineName })
          dispatch({ type: 'lineStation/fetch', payload: { LINE_ID$eq: lineId } })
        }}
        empty="暂无产线信息"
      />
      <PickRow
        label="工位名称"
        title="工位名称： "
        chosen={station}
        choices={lineStationData.map(({ opName }) => ({ label: opName ?? '', value: opName ?? '' }))}
        onPick={onStation}
        empty="暂无工委信息"
      />
    </>
  )
}
