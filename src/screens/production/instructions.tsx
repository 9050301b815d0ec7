import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { useSaveOnce } from '../../components/saving/bookings'
import { PictureStrip } from '../../components/PictureStrip'
import {
  AddFrom,
  Cell,
  Choices,
  DeleteButton,
  deletionInForm,
  Heading,
  InfoRow,
  keywordHint,
  LinePickRow,
  LineRow,
  named,
  Page,
  PagedList,
  RecordCard,
  Row,
  SaveButton,
  TextRow,
  useAddButton,
  useFields,
  useFilter,
  useItems,
  useLineName,
} from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import type { Draft } from '../../records/fields'
import type { Lined, WorkInstructionRow } from '../../records/production'
import { succeeded } from '../../services/api'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putWi, removeWi } from '../../services/operations/production'
import { deleteDroppedPictures, readPictures } from '../../services/pictures'

export function WorkInstruction() {
  const lineName = useLineName()
  const filter = useFilter('wi')
  useAddButton(() => navigate('NewWi'))
  return (
    <PagedList
      of="wi"
      rowHeight={100}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshWi"
      filter={filter}
      filterRows={
        <>
          <LineRow label="产线名称： " {...filter.choice('LINE_ID$eq')} />
          <TextRow label="物料编号： " placeholder={keywordHint} {...filter.text('MATERIAL_NB$eq')} />
          <TextRow label="工位名称： " placeholder={keywordHint} {...filter.text('OP_STATION$like')} />
        </>
      }
    >
      {instruction => (
        <RecordCard onPress={() => navigate('EditWi', { lineName: lineName(instruction.lineId), ...instruction })}>
          <Cell label="产线名称">{lineName(instruction.lineId)}</Cell>
          <Cell label="产品编号">{instruction.materialNb}</Cell>
          <Cell label="工位名称">{instruction.opStation}</Cell>
          <Cell label="循环时间" unit=" 秒">
            {instruction.ct}
          </Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

const Photos = ({ photos, onChange }: { photos: string[]; onChange: (photos: string[]) => void }) => (
  <Row label="上传照片" stacked>
    <PictureStrip folder="prdWI" pictures={photos} onChange={onChange} max={99} />
  </Row>
)

export function EditWi({ params }: ScreenProps<'EditWi'>) {
  const form = useFields({ id: null, wi: null, ct: null }, params)
  const [photos, setPhotos] = useState(() => readPictures(params.keyPointPics))
  const save = async () => {
    const answer = await putWi({ ...form.values, keyPointPics: JSON.stringify(photos) })
    if (succeeded(answer)) deleteDroppedPictures(readPictures(params.keyPointPics), photos)
    return answer
  }
  return (
    <Page
      buttons={
        <>
          <DeleteButton id={params.id} remove={removeWi} refreshes="refreshWi" {...deletionInForm} />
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
  const head = useFields<Lined<Draft<WorkInstructionRow>>>({
    lineId: null,
    lineName: null,
    materialNb: null,
  })
  const stations = useItems<StationEntry>([])
  const store = useSaveOnce(putWi)
  const save = () => {
    const { lineId, materialNb } = head.values
    const wiData = stations.items.map(entry => ({ ...entry, keyPointPics: JSON.stringify(entry.keyPointPics) }))
    return store({ id: null, lineId, wiData: JSON.stringify(wiData), materialNb }, wiData.length)
  }
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshWi" />}>
      <LinePickRow
        label="产线名称"
        chosen={head.values.lineName}
        onPick={({ lineId, lineName }) => head.set({ lineId, lineName })}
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
      <AddFrom title="增加" heading="工位名称： ">
        {close => (
          <Choices
            of="lineStation"
            query={{ LINE_ID$eq: head.values.lineId }}
            choices={named('opName')}
            onChange={(opStation: string) => {
              stations.add({ opStation, wi: null, ct: null, keyPointPics: [] })
              close()
            }}
            empty="暂无工委信息"
          />
        )}
      </AddFrom>
    </Page>
  )
}

const styles = StyleSheet.create({
  warning: { padding: sizes.edge, fontSize: sizes.small, lineHeight: 20, color: colors.red },
})
