import { useState, type ReactNode } from 'react'
import { ControlledCheckBox } from '../../components/CheckBox'
import {
  Cell,
  ChoiceRow,
  type Fields,
  keywordHint,
  LinePickRow,
  Missing,
  named,
  Page,
  PagedList,
  PanelRow,
  PersonRow,
  RecordCard,
  SaveButton,
  TextRow,
  useAddButton,
  useFilter,
  useForm,
  useLines,
  useRows,
} from '../../components/kit'
import type { AndonResponder } from '../../records/andon'
import type { Id } from '../../records/fields'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putAndonResp } from '../../services/operations/andon'

/** Who answers the calls of which station. */
export function AndonRes() {
  const filter = useFilter('andonResp', { STATION_NAME$like: null, LINE_NAME$eq: null, ANDON_CAT$eq: null })
  useAddButton(() => navigate('NewAr'))
  return (
    <PagedList
      of="andonResp"
      rowHeight={80}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshAr"
      filter={filter}
      onSearch={filter.clear}
      filterRows={
        <>
          <TextRow label="所属产线： " placeholder={keywordHint} {...filter.text('LINE_NAME$eq')} />
          <TextRow label="工位名称： " placeholder={keywordHint} {...filter.text('STATION_NAME$like')} />
          <TextRow label="按灯类别： " placeholder={keywordHint} {...filter.text('ANDON_CAT$eq')} />
        </>
      }
    >
      {responder => (
        <RecordCard onPress={() => navigate('EditAr', responder)}>
          <Cell label="产线名称">{responder.lineName}</Cell>
          <Cell label="工位名称">{responder.stationName}</Cell>
          <Cell label="按灯类别">{responder.andonCat}</Cell>
          <Cell label="响应人">{responder.responder}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

const noLines = '暂无产线信息'

interface RowsProps {
  form: Fields<AndonResponder>
  /** The stations chosen before are none of the new line's. */
  onLine: (lineName: string) => void
  /** Which stations of the line; `lineId` is missing while no line is chosen. */
  stations: (lineId: Id | null | undefined) => ReactNode
  hint: string
  /** People are looked for by their whole name. */
  isWhole?: boolean
}

const ResponderRows = ({ form, onLine, stations, hint, isWhole }: RowsProps) => {
  const { lineName, andonCat, responder } = form.values
  const line = useLines().lines.find(each => each.lineName === lineName)?.lineId
  return (
    <>
      <LinePickRow label="产线名称" value={line} onChange={(_, name) => name !== lineName && onLine(name)} />
      {stations(line)}
      <ChoiceRow
        label="按灯类别"
        title="按灯类别： "
        of="andonCat"
        choices={named('andonCatName')}
        value={andonCat}
        onChange={category => form.set({ andonCat: category })}
        empty={noLines}
      />
      <PersonRow
        label="响应人"
        chosen={responder}
        placeholder={hint}
        query={isWhole ? name => ({ REAL_NAME$eq: name }) : undefined}
        mark={index => (isWhole ? '' : `${index + 1} )  `)}
        onChange={({ realName, userId }) => form.set({ responder: realName, responderId: userId })}
      />
    </>
  )
}

export function EditAr({ params }: ScreenProps<'EditAr'>) {
  const form = useForm(
    putAndonResp,
    { id: null, lineName: null, stationName: null, andonCat: null, responder: null, responderId: null },
    params,
  )
  return (
    <Page buttons={<SaveButton save={form.save} refreshes="refreshAr" />}>
      <ResponderRows
        form={form}
        onLine={lineName => form.set({ lineName, stationName: null })}
        hint="科目名称关键字"
        isWhole
        stations={lineId => (
          <ChoiceRow
            label="工位名称"
            title="工位名称： "
            of="lineStation"
            query={{ LINE_ID$eq: lineId }}
            choices={named('opName')}
            value={form.values.stationName}
            onChange={stationName => form.set({ stationName })}
            empty={noLines}
          />
        )}
      />
    </Page>
  )
}

/** One person for several stations of a line. */
export function NewAr() {
  const form = useForm(putAndonResp, { id: null, lineName: null, andonCat: null, responder: null, responderId: null })
  const [stations, setStations] = useState<string[]>([])
  return (
    <Page buttons={<SaveButton save={() => form.save({ stationArr: stations })} refreshes="refreshAr" />}>
      <ResponderRows
        form={form}
        onLine={lineName => {
          form.set({ lineName })
          setStations([])
        }}
        hint="输入姓名关键字"
        stations={lineId => (
          <PanelRow label="工位名称" title="工位名称： " chosen={stations.join('、')}>
            {() => <Stations lineId={lineId} chosen={stations} onChange={setStations} />}
          </PanelRow>
        )}
      />
    </Page>
  )
}

interface StationsProps {
  lineId: Id | null | undefined
  chosen: string[]
  onChange: (stations: string[]) => void
}

const Stations = ({ lineId, chosen, onChange }: StationsProps) => {
  const stations = useRows('lineStation', { LINE_ID$eq: lineId })
  if (!stations.rows.length) return <Missing {...stations} empty={noLines} />
  return stations.rows.map(({ id, opName }) => {
    const name = opName ?? ''
    const isChosen = chosen.includes(name)
    return (
      <ControlledCheckBox
        key={id}
        leftText={name}
        isChecked={isChosen}
        onClick={() => onChange(isChosen ? chosen.filter(each => each !== name) : [...chosen, name])}
      />
    )
  })
}
