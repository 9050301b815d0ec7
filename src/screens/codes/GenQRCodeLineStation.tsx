import { useState } from 'react'
import { CodeMaker } from '../../components/CodeMaker'
import { InfoRow, named, RadioRow, useLines, useRows } from '../../components/kit'
import { processPositions, workFlags, writeCode } from '../../records/codes'
import { choicesOf, type Id } from '../../records/fields'
import type { ScreenProps } from '../../services/navigation'

interface Station {
  lineId?: Id | null
  lineName?: string | null
  opStation?: string | null
}

/** The code that hangs at a station: who scans it works there. */
export function GenQRCodeLineStation({ params }: ScreenProps<'GenQRCodeLineStation'>) {
  const isGiven = !!params?.lineId && !!params.opStation
  const [station, setStation] = useState<Station>(isGiven ? params : {})
  const [workFlag, setWorkFlag] = useState<number | null>(null)
  const [isHead, setIsHead] = useState<number>()
  const { lineId, lineName, opStation } = station
  return (
    <CodeMaker
      text={lineId && opStation && isHead ? writeCode('station', { lineId, opStation, isHead, workFlag }) : undefined}
      form="station"
      caption={[`${lineName ?? ''}   ${opStation}`]}
    >
      {isGiven ? (
        <InfoRow label="选择产线：">{lineName}</InfoRow>
      ) : (
        <LineChoice lineId={lineId} onChange={setStation} />
      )}
      <RadioRow label="选择排产模式：" choices={choicesOf(workFlags)} value={workFlag} onChange={setWorkFlag} />
      {isGiven ? (
        <InfoRow label="填写工位名称：">{opStation}</InfoRow>
      ) : (
        <StationChoice station={station} onChange={setStation} />
      )}
      <RadioRow label="选择工序：" choices={choicesOf(processPositions)} value={isHead} onChange={setIsHead} />
    </CodeMaker>
  )
}

function LineChoice({ lineId, onChange }: { lineId: Station['lineId']; onChange: (line: Station) => void }) {
  const { lines, loading } = useLines()
  return (
    <RadioRow
      label="选择产线："
      from={loading}
      choices={lines.map(line => ({ label: line.lineName ?? '', value: line.lineId ?? '' }))}
      value={lineId}
      onChange={chosen => onChange({ lineId: chosen, lineName: lines.find(line => line.lineId === chosen)?.lineName })}
      empty="缺少数据"
    />
  )
}

function StationChoice({ station, onChange }: { station: Station; onChange: (station: Station) => void }) {
  const from = useRows('lineStation', { LINE_ID$eq: station.lineId })
  return (
    <RadioRow
      label="填写工位名称："
      from={from}
      choices={named('opName')(from.rows)}
      value={station.opStation}
      onChange={opStation => onChange({ ...station, opStation })}
      empty="缺少数据"
    />
  )
}
