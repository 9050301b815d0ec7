/*
 * Lists the stations of the production lines and edits them in one form, which serves new and
 * existing stations alike. A tapped card opens that form directly, so deletion sits there beside
 * saving. From the form a link leads on to the QR code screen for the station, and the list
 * reloads on refreshLs.
 */
import {
  called,
  Cell,
  CodeLink,
  CodeMark,
  DeleteButton,
  deletionInForm,
  keywordHint,
  Page,
  PagedList,
  PickRow,
  RecordCard,
  SaveButton,
  TextRow,
  useAddButton,
  useFilter,
  useForm,
  useRows,
} from '../../components/kit'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putLineStation, removeLineStation } from '../../services/operations/production'

export function LineStation() {
  const filter = useFilter('lineStation')
  useAddButton(() => navigate('PutLs'))
  return (
    <PagedList
      of="lineStation"
      rowHeight={60}
      query={{ LINE_NAME$orderBy: 'ASC', OP_NAME$orderBy: 'ASC' }}
      reloadOn="refreshLs"
      filter={filter}
      filterRows={
        <>
          <TextRow label="产线名称： " placeholder={keywordHint} {...filter.text('LINE_NAME$eq')} />
          <TextRow label="工位名称： " placeholder={keywordHint} {...filter.text('OP_NAME$eq')} />
        </>
      }
    >
      {station => (
        <RecordCard onPress={() => navigate('PutLs', station)}>
          <Cell label="产线名称">{station.lineName}</Cell>
          <Cell label="工位名称">{station.opName}</Cell>
          <CodeMark />
        </RecordCard>
      )}
    </PagedList>
  )
}

export function PutLs({ params }: ScreenProps<'PutLs'>) {
  const form = useForm(putLineStation, { id: null, lineId: null, lineName: null, opName: null }, params)
  // The lines to choose from are region rows; their id and orgName become lineId and lineName.
  const regions = useRows('region')
  // Read from the form and not from params, so the QR code link passes on what is currently
  // entered, even before it is saved.
  const { lineId, lineName, opName } = form.values
  // The delete button supplies a filter, but removeLineStation is called with a plain id, so {
  // ID$eq: 5 } is turned into { id: 5 }.
  return (
    <Page
      buttons={
        <>
          <DeleteButton
            record={params}
            remove={({ ID$eq: id }, shown) => removeLineStation({ id }, shown)}
            refreshes="refreshLs"
            {...deletionInForm}
          />
          <SaveButton save={form.save} refreshes="refreshLs" />
        </>
      }
    >
      <PickRow
        label="产线名称"
        title="所属产线： "
        chosen={lineName}
        from={regions}
        choices={called(regions.rows, line => line.orgName)}
        onChange={line => form.set({ lineId: line.id, lineName: line.orgName })}
        empty="暂无产线信息"
      />
      <TextRow label="工位名称" {...form.text('opName')} />
      <CodeLink onPress={() => navigate('GenQRCodeLineStation', { lineName, lineId, opStation: opName })} />
    </Page>
  )
}
