import { useEffect } from 'react'
import { Icon } from '../../components/Icon'
import {
  Cell,
  CodeLink,
  DeleteButton,
  Page,
  PagedList,
  PickRow,
  RecordCard,
  SaveButton,
  TextRow,
  useAddButton,
  useFields,
} from '../../components/records'
import { colors } from '../../components/theme'
import { dispatch, useSlice } from '../../models'
import type { Draft } from '../../records/fields'
import type { LineStationRecord } from '../../records/production'
import type { Filter } from '../../services/families'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putLineStation, removeLineStation } from '../../services/operations/production'
import { finalDelete, fuzzy } from './texts'

export function LineStation() {
  const filter = useFields<Filter<LineStationRecord>>({ LINE_NAME$eq: null, OP_NAME$eq: null })
  useAddButton(() => navigate('PutLs'))
  return (
    <PagedList
      model="lineStation"
      rowHeight={60}
      query={{ LINE_NAME$orderBy: 'ASC', OP_NAME$orderBy: 'ASC' }}
      reloadOn="refreshLs"
      filter={filter}
      filterRows={
        <>
          <TextRow label="产线名称： " placeholder={fuzzy} {...filter.text('LINE_NAME$eq')} />
          <TextRow label="工位名称： " placeholder={fuzzy} {...filter.text('OP_NAME$eq')} />
        </>
      }
    >
      {station => (
        <RecordCard onPress={() => navigate('PutLs', station)}>
          <Cell label="产线名称">{station.lineName}</Cell>
          <Cell label="工位名称">
            {station.opName} <Icon name="grid" size={16} color={colors.faint} />
          </Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

export function PutLs({ params }: ScreenProps<'PutLs'>) {
  const form = useFields<Draft<LineStationRecord>>({ id: null, lineId: null, lineName: null, opName: null }, params)
  const { regionData } = useSlice('region')
  useEffect(() => void dispatch({ type: 'region/fetch' }), [])
  const { id, lineId, lineName, opName } = form.values
  return (
    <Page
      buttons={
        <>
          <DeleteButton
            id={id}
            remove={() => removeLineStation({ id })}
            refreshes="refreshLs"
            question={finalDelete}
            failure="删除失败，请检查网络"
          />
          <SaveButton save={() => putLineStation(form.values)} refreshes="refreshLs" />
        </>
      }
    >
      <PickRow
        label="产线名称"
        title="所属产线： "
        chosen={lineName}
        choices={regionData.map(line => ({ label: line.orgName ?? '', value: line }))}
        onPick={line => form.set({ lineId: line.id, lineName: line.orgName })}
        empty="暂无产线信息"
      />
      <TextRow label="工位名称" {...form.text('opName')} />
      <CodeLink onPress={() => navigate('GenQRCodeLineStation', { lineName, lineId, opStation: opName })} />
    </Page>
  )
}
