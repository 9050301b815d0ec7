import { useEffect, useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { Overlay } from '../../components/Overlay'
import { PictureStrip, useUploading } from '../../components/PictureStrip'
import { Choices, conclude, named, Page, Section, TextRow } from '../../components/records'
import { colors, sizes } from '../../components/theme'
import { readRows, useSlice } from '../../models'
import type { Id } from '../../records/fields'
import { formatTime } from '../../services/dates'
import { succeeded } from '../../services/families'
import type { ScreenProps } from '../../services/navigation'
import { putAndon } from '../../services/operations/andon'
import { writePictures } from '../../services/pictures'
import { showToast } from '../../services/toast'

const failure = '操作失败，请重新尝试'

/** Calls for help at the scanned station, and counts the minutes until production goes on. */
export function NewAndon({ params: { lineName } }: ScreenProps<'NewAndon'>) {
  const { lineId, opStation } = useSlice('workScan')
  const { userId } = useSlice('login')
  const [category, setCategory] = useState<string>()
  const [description, setDescription] = useState<string>()
  const [pictures, setPictures] = useState<string[]>([])
  const [raised, setRaised] = useState<{ id?: Id }>()

  const raise = async () => {
    // asked only now: who responds may have changed phones since the category was picked
    const [responders, myself] = await Promise.all([
      category
        ? readRows('andonResp', { LINE_NAME$eq: lineName, STATION_NAME$eq: opStation, ANDON_CAT$eq: category })
        : [],
      readRows('myInfo', { USER_ID$eq: userId }),
    ])
    // without this answer the alarm would reach nobody
    if (!responders) return showToast(failure)
    const answer = await putAndon({
      lineId,
      lineName,
      stationName: opStation,
      breakdownCategory: category ?? null,
      discription: description ?? null,
      andonImages: writePictures(pictures),
      claimer: myself?.[0]?.realName,
      claimerId: userId,
      startTime: Date.now(),
      responder: responders[0]?.responder ?? null,
      responderId: responders[0]?.responderId ?? null,
      deviceId: responders[0]?.deviceId ?? null,
    })
    if (!succeeded(answer)) return showToast(failure)
    setRaised({ id: answer.savedId })
  }

  return (
    <Page buttons={<Button title="确定" disabled={useUploading()} onPress={raise} />}>
      <Section title="按灯类别">
        <Choices
          model="andonCat"
          choices={named('andonCatName')}
          value={category}
          onChange={setCategory}
          empty="暂无数据"
        />
      </Section>
      <TextRow
        label="按灯描述"
        placeholder="请输入100字以内的故障描述"
        multiline
        maxLength={100}
        value={description ?? ''}
        onChangeText={setDescription}
      />
      <Section title="上传图片">
        <PictureStrip pictures={pictures} onChange={setPictures} folder="Andon" size={120} />
      </Section>
      <Overlay visible={!!raised} place="full">
        <StopClock id={raised?.id} />
      </Overlay>
    </Page>
  )
}

/** Covers the screen for as long as the line stands still. */
function StopClock({ id }: { id: Id | undefined }) {
  const [start] = useState(Date.now)
  const [now, setNow] = useState(start)
  const [end, setEnd] = useState<number>()
  useEffect(() => {
    if (end) return
    const timer = setInterval(() => setNow(Date.now()), 1000)
    return () => clearInterval(timer)
  }, [end])

  const close = async () => {
    // Another try after a failure must not lengthen the stop
    const stopped = end ?? Date.now()
    setEnd(stopped)
    const answer = await putAndon({ id, status: 3, durance: (stopped - start) / 60_000, endTime: Date.now() })
    conclude(answer, { refreshes: 'refreshAndonM', success: '操作成功', failure })
  }

  return (
    <View style={styles.clock}>
      <Text numberOfLines={1} adjustsFontSizeToFit style={styles.time}>
        {formatTime(now)}
      </Text>
      <Text style={styles.stop}>
        停机 <Text style={styles.minutes}>{Math.round((now - start) / 60_000)}</Text> 分钟
      </Text>
      <View style={styles.close}>
        <Button title="关闭" tone="danger" onPress={close} />
        <Text style={styles.hint}>相关人员处理完毕后，请如实确认是否可以恢复生产</Text>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  clock: { flex: 1, justifyContent: 'center', padding: 32, backgroundColor: 'rgba(0, 0, 0, 0.9)' },
  time: { fontSize: 64, fontWeight: 'bold', color: colors.card, textAlign: 'center', fontVariant: ['tabular-nums'] },
  stop: { marginTop: 16, fontSize: 22, color: colors.card, textAlign: 'center' },
  minutes: { fontWeight: 'bold', color: colors.red },
  close: { marginTop: 96, gap: 16 },
  hint: { fontSize: sizes.small, color: colors.border, textAlign: 'center' },
})
