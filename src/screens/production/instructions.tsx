import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { PictureStrip } from '../../components/PictureStrip'
import {
  AddLink,
  Cell,
  DeleteButton,
  Heading,
  InfoRow,
  LineRow,
  Page,
  PagedList,
  Panel,
  PickRow,
  RadioRow,
  RecordCard,
  SaveButton,
  TextRow,
  useAddButton,
  useFields,
  useItems,
  useLineName,
  useLines,
} from '../../components/records'
import { colors, sizes } from '../../components/theme'
import { dispatch, useSlice } from '../../models'
import type { Draft } from '../../records/fields'
import type { WorkInstructionRow } from '../../records/production'
import { succeeded, type Filter } from '../../services/families'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putWi, removeWi } from '../../services/operations/production'
import { deleteDroppedPictures } from '../../services/pictures'
import { finalDelete, fuzzy } from './texts'

export function WorkInstruction() {
  const lineName = useLineName()
  const filter = useFields<Filter<WorkInstructionRow>>({
    OP_STATION$like: null,
    MATERIAL_NB$eq: null,
    LINE_ID$eq: null,
  })
  useAddButton(() => navigate('NewWi'))
  return (
    <PagedList
      model="wi"
      rowHeight={100}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshWi"
      filter={filter}
      filterRows={
        <>
          <LineRow label="产线名称： " {...filter.choice('LINE_ID$eq')} />
          <TextRow label="物料编号： " placeholder={fuzzy} {...filter.text('MATERIAL_NB$eq')} />
          <TextRow label="工位名称： " placeholder={fuzzy} {...filter.text('OP_STATION$like')} />
        </>
      }
    >
      {instruction => (
        <RecordCard onPress={() => navigate('EditWi', { lineName: lineName(instruction.lineId), ...instruction })}>
          <Cell label="产线名称">{lineName(instruction.lineId)}</Cell>
          <Cell label="产品编号">{instruction.materialNb}</Cell>
          <Cell label="工位名称">{instruction.opStation}</Cell>
          <Cell label="循环时间">{instruction.ct} 秒</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

// These photos are kept as bare keys, unlike the pictures of other records
const readPhotos = (text: string | null | undefined): string[] => {
  try {
    return JSON.parse(text || '[]') as string[]
  } catch {
    return []
  }
}

const Photos = ({ photos, onChange }: { photos: string[]; onChange: (photos: string[]) => void }) => (
  <View style={styles.photos}>
    <Text style={styles.label}>上传照片</Text>
    <PictureStrip folder="prdWI" pictures={photos} onChange={onChange} max={99} />
  </View>
)

export function EditWi({ params }: ScreenProps<'EditWi'>) {
  const form = useFields<Draft<WorkInstructionRow>>({ id: null, wi: null, ct: null }, params)
  const [photos, setPhotos] = useState(() => readPhotos(params.keyPointPics))
  const save = async () => {
    const answer = await putWi({ ...form.values, keyPointPics: JSON.stringify(photos) })
    if (succeeded(answer)) deleteDroppedPictures(readPhotos(params.keyPointPics), photos)
    return answer
  }
  return (
    <Page
      buttons={
        <>
          <DeleteButton
            id={params.id}
            remove={removeWi}
            refreshes="refreshWi"
            question={finalDelete}
            failure="删除失败，请检查网络"
          />
          <SaveButton save={save} refreshes="refreshWi" />
        </>
      }
    >
      <InfoRow label="产线名称">{params.lineName}</InfoRow>
      <InfoRow label="物料编号">{params.materialNb}</InfoRow>
      <InfoRow label="工位名称">{params.opStation}</InfoRow>
      <TextRow label="作业指导" multiline {...form.text('wi')} />
      <TextRow label="循环时间(秒)" numeric {...form.text('ct')} />
      <Photos photos={photos} onChange={setPhotos} />
      <Text style={styles.warning}>新增或删除照片后，务必点击“确定”按钮，否则无效</Text>
    </Page>
  )
}

interface StationEntry {
  opStation: string
  wi: string | null
  ct: string | null
  keyPointPics: string[]
}

/** The instructions for one product at several stations of a line, saved in one go. */
export function NewWi() {
  const lines = useLines()
  const { lineStationData } = useSlice('lineStation')
  const head = useFields<Draft<WorkInstructionRow> & { lineName?: string | null }>({
    lineId: null,
    lineName: null,
    materialNb: null,
  })
  const stations = useItems<StationEntry>([])
  const [choosing, setChoosing] = useState(false)
  const save = () => {
    const { lineId, materialNb } = head.values
    const wiData = stations.items.map(entry => ({ ...entry, keyPointPics: JSON.stringify(entry.keyPointPics) }))
    return putWi({ id: null, lineId, wiData: JSON.stringify(wiData), materialNb })
  }
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshWi" />}>
      <PickRow
        label="产线名称"
        title="所属产线： "
        chosen={head.values.lineName}
        choices={lines.map(line => ({ label: line.lineName ?? '', value: line }))}
        onPick={({ lineId, lineName }) => {
          head.set({ lineId, lineName })
          void dispatch({ type: 'lineStation/fetch', payload: { LINE_ID$eq: lineId } })
        }}
        empty="暂无产线信息"
        closes
      />
      <TextRow label="产品编号" numeric {...head.text('materialNb')} />
      {stations.items.map((entry, index) => {
        const fields = stations.fields(index)
        return (
          <View key={index}>
            <Heading>工位名称：{entry.opStation}</Heading>
            <TextRow label="作业指导" multiline {...fields.text('wi')} />
            <TextRow label="循环时间(秒)" numeric {...fields.text('ct')} />
            <Photos photos={entry.keyPointPics} onChange={keyPointPics => fields.set({ keyPointPics })} />
          </View>
        )
      })}
      <AddLink title="增加" onPress={() => setChoosing(true)} />
      <Panel visible={choosing} onClose={() => setChoosing(false)}>
        <RadioRow
          label="工位名称： "
          choices={lineStationData.map(({ opName }) => ({ label: opName ?? '', value: opName ?? '' }))}
          value={undefined}
          onChange={opStation => {
            stations.add({ opStation, wi: null, ct: null, keyPointPics: [] })
            setChoosing(false)
          }}
          empty="暂无工委信息"
        />
      </Panel>
    </Page>
  )
}

const styles = StyleSheet.create({
  photos: { paddingHorizontal: 16, paddingTop: 12, backgroundColor: colors.card },
  label: { fontSize: sizes.text, color: colors.label },
  warning: { padding: 16, fontSize: sizes.small, lineHeight: 20, color: colors.red },
})
