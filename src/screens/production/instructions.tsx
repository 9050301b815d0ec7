/*
 * Screens for the work instructions of stations: a filtered list with the newest first, a form for
 * one existing instruction and a form that creates them for several stations together. There is no
 * separate detail page, so a tapped card opens the edit form, which also offers deletion. While a
 * form is open, photos are a list of strings; they become JSON text in keyPointPics when saved.
 * The list reloads on refreshWi.
 */
import { StyleSheet, Text, View } from 'react-native'
import { usePictures } from '../../components/saving/pictures'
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
  LineInfoRow,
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
  useFilter,
  useForm,
  useItems,
  useLineName,
} from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import type { Id } from '../../records/fields'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putWi, removeWi } from '../../services/operations/production'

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
        <RecordCard onPress={() => navigate('EditWi', instruction)}>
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

/**
 * Knows nothing of where the photos are kept: EditWi connects it to usePictures, NewWi to the
 * entry of one station.
 */
const Photos = (strip: { pictures: readonly string[]; onChange: (photos: string[]) => void }) => (
  <Row label="上传照片" stacked>
    <PictureStrip folder="prdWI" {...strip} />
  </Row>
)

export function EditWi({ params }: ScreenProps<'EditWi'>) {
  // Only the text and the cycle time are form fields. Line, material and station come from params
  // and stay fixed.
  const form = useForm(putWi, { id: null, wi: null, ct: null }, params)
  const photos = usePictures('wi', params, 'keyPointPics')
  // Photos are saved first, and the form is saved from their callback, once the final list is
  // known. An empty list is truthy and is written as "[]", so removing the last photo is stored
  // too; a falsy list is passed to form.save as it is, without being turned into text.
  const save = () => photos.save(list => form.save(list && { keyPointPics: JSON.stringify(list) }))
  return (
    <Page
      buttons={
        <>
          <DeleteButton record={params} remove={removeWi} refreshes="refreshWi" {...deletionInForm} />
          <SaveButton save={save} refreshes="refreshWi" />
        </>
      }
    >
      <LineInfoRow id={params.lineId} />
      <InfoRow label="物料编号">{params.materialNb}</InfoRow>
      <InfoRow label="工位名称">{params.opStation}</InfoRow>
      <TextRow label="作业指导" multiline {...form.text('wi')} />
      <TextRow label="循环时间(秒)" numeric {...form.text('ct')} />
      <Photos pictures={photos.pictures} onChange={photos.change} />
      <Text style={styles.warning}>新增或删除照片后，务必点击“确定”按钮，否则无效</Text>
    </Page>
  )
}

/**
 * One station's input while the form is open. The cycle time is text because it comes from a text
 * field, and the photos stay a real list so that the picture strip can work on them.
 */
interface StationEntry {
  opStation: string
  wi: string | null
  ct: string | null
  keyPointPics: string[]
}

/** The instructions for one product at several stations of a line, saved in one go. */
export function NewWi() {
  const head = useForm(putWi, { id: null, lineId: null as Id | null, materialNb: null })
  // Begins empty, because an entry needs a station name and that comes from the picker below.
  const stations = useItems<StationEntry>([])
  // Copies each entry instead of changing it, so the form keeps its lists if saving fails and can
  // be saved again. Two photos "a" and "b" are sent as the text ["a","b"].
  const save = () =>
    head.save({
      wiData: stations.items.map(entry => ({ ...entry, keyPointPics: JSON.stringify(entry.keyPointPics) })),
    })
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshWi" />}>
      <LinePickRow label="产线名称" {...head.choice('lineId')} closes />
      <TextRow label="产品编号" keyboardType="numeric" {...head.text('materialNb')} />
      {stations.items.map((entry, index) => {
        // Entries are addressed by position, and the position is also the key. That holds because
        // this screen adds entries but neither removes nor reorders them.
        const fields = stations.fields(index)
        return (
          <View key={index}>
            <Heading>工位名称：{entry.opStation}</Heading>
            <TextRow label="作业指导" multiline {...fields.text('wi')} />
            <TextRow label="循环时间(秒)" numeric {...fields.text('ct')} />
            <Photos pictures={entry.keyPointPics} onChange={keyPointPics => fields.set({ keyPointPics })} />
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
              // Adds the station with blank fields before the picker closes. The choices are
              // queried by the line in the head, so the line has to be picked first.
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
