/*
 * Shows a searchable catalogue of surface flaws with their pictures, and lets entries be added or
 * deleted. There is no editing: the form only makes new records, and the trash button on a card
 * removes one. Both raise refreshSurfaceFlaw, which reloads the list. Pictures are kept in the
 * record as text and are deleted separately, after the record itself is gone.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native'
import { Icon } from '../../components/Icon'
import { IconButton } from '../../components/IconButton'
import { PictureStrip } from '../../components/PictureStrip'
import { Page, PagedList, SaveButton, TextRow, useAddButton, useFilter, useForm, useSubmit } from '../../components/kit'
import { card, colors, sizes } from '../../components/theme'
import type { SurfaceFlawRecord } from '../../records/quality'
import { succeeded } from '../../services/api'
import { navigate } from '../../services/navigation'
import { deleteSurfaceFlaw, putSurfaceFlaw } from '../../services/operations/quality'
import { deleteDroppedPictures, readPictures } from '../../services/pictures'
import { PicturesRow } from './result'

/** How each flaw looks, for inspectors to compare. */
export function SurfaceFlaw() {
  const filter = useFilter('surfaceFlaw')
  useAddButton(() => navigate('NewSurfaceFlaw'))
  return (
    <PagedList
      of="surfaceFlaw"
      rowHeight={280}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshSurfaceFlaw"
      filter={filter}
      filterRows={<TextRow label="缺陷名称： " {...filter.text('FLAW_NAME$like')} />}
    >
      {flaw => <FlawCard flaw={flaw} />}
    </PagedList>
  )
}

function FlawCard({ flaw }: { flaw: SurfaceFlawRecord }) {
  const { id, flawName, flawDisc, flawPic } = flaw
  // The strip below and the clean-up after a deletion both work from this one parsed list.
  const pictures = readPictures(flawPic)
  // Used for the picture size when there are more than two: a window 360 wide gives 360 / 2.8,
  // about 129, so two fit and part of the third is seen. From 448 on the limit of 160 applies. The
  // hook follows the window, so turning the phone changes the size.
  const { width } = useWindowDimensions()
  const submit = useSubmit()
  const question = { title: '删除确认', message: '删除后将无法恢复，确定删除该项吗', buttons: ['取消', '确定'] }
  // Runs as the save of submit, so it must return the answer: that is how submit learns whether
  // the deletion worked.
  const remove = async () => {
    // The second object holds the flaw as this card shows it, next to the id that selects it.
    const answer = await deleteSurfaceFlaw({ ID$eq: id }, { flawName, flawDisc, flawPic })
    // The pictures go only after the record has been deleted; in the other order a failed deletion
    // would leave a flaw pointing at pictures that no longer exist. The empty list means none are
    // kept. Nothing waits for this step, so the answer is not held up by it.
    if (succeeded(answer)) deleteDroppedPictures(pictures, [])
    return answer
  }
  return (
    <View style={card}>
      <View style={styles.head}>
        <Icon name="leaf" size={18} color={colors.green} />
        <Text style={styles.name}>{flawName}</Text>
        <IconButton
          icon="trash"
          label={`删除${flawName ?? ''}`}
          size={20}
          onPress={() => submit(remove, { question, refreshes: 'refreshSurfaceFlaw', failure: '删除失败！' })}
        />
      </View>
      {/* a third one shows its edge, whatever the phone */}
      <PictureStrip pictures={pictures} size={pictures.length > 2 ? Math.min(160, width / 2.8) : 160} />
      <Text style={styles.description}>{flawDisc}</Text>
    </View>
  )
}

export function NewSurfaceFlaw() {
  // flawPic starts as the text of an empty list, the form in which the record stores its pictures,
  // and not as null like the typed fields. There is no id, because each save here makes a new
  // flaw.
  const form = useForm(putSurfaceFlaw, { flawName: null, flawDisc: null, flawPic: '[]' })
  return (
    <Page
      buttons={
        <SaveButton title="提交" save={form.save} refreshes="refreshSurfaceFlaw" failure="发送失败，请重新发送！" />
      }
    >
      <TextRow label="缺陷名称： " placeholder="请输入名称" {...form.text('flawName')} />
      <TextRow label="缺陷描述： " placeholder="请输入缺陷描述" multiline {...form.text('flawDisc')} />
      <PicturesRow label="缺陷图片： " folder="SurfaceFlaw" {...form.choice('flawPic')} />
    </Page>
  )
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: sizes.touch },
  name: { flex: 1, minWidth: 0, fontSize: sizes.large, lineHeight: 22, fontWeight: 'bold', color: colors.text },
  description: { fontSize: sizes.text, lineHeight: 22, color: colors.label },
})
