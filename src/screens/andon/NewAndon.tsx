import { useEffect, useState } from 'react'
import { Button } from '../../components/Button'
import { Overlay } from '../../components/Overlay'
import { PictureStrip } from '../../components/PictureStrip'
import { Choices, named, Page, readMe, saveOnce, Section, TextRow, useMe, useSubmit } from '../../components/kit'
import { useGoBack } from '../../components/screenContext'
import { readRows, useSlice } from '../../models'
import { succeeded } from '../../services/api'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putAndon } from '../../services/operations/andon'
import { readPictures, writePictures } from '../../services/pictures'
import { StopClock } from './StopClock'

/** Calls for help at the scanned station, and counts the minutes until production goes on. */
export function NewAndon({ params: { lineName, raised } }: ScreenProps<'NewAndon'>) {
  const { lineId, opStation } = useSlice('workScan')
  const { userId } = useSlice('login')
  const { me } = useMe()
  const leave = useGoBack()
  const [category, setCategory] = useState<string>()
  const [responders, setResponders] = useState<ReturnType<typeof lookUp>>()
  const [description, setDescription] = useState<string>()
  const [pictures, setPictures] = useState<string[]>([])

  const lookUp = (name: string) =>
    readRows('andonResp', { LINE_NAME$eq: lineName, STATION_NAME$eq: opStation, ANDON_CAT$eq: name })

  const submit = useSubmit()
  const raise = async () => {
    const found = category ? ((await responders) ?? (await lookUp(category))) : []
    // without them the alarm would reach nobody
    if (!found) return undefined
    const call = {
      lineId,
      lineName,
      stationName: opStation,
      breakdownCategory: category ?? null,
      discription: description ?? null,
      andonImages: writePictures(pictures),
      claimer: (me ?? (await readMe()))?.realName,
      claimerId: userId,
      startTime: Date.now(),
      responder: found[0]?.responder ?? null,
      responderId: found[0]?.responderId ?? null,
      deviceId: found[0]?.deviceId ?? null,
    }
    const answer = await saveOnce(putAndon, call)
    // opens this screen again if it was left meanwhile: the line stands still all the same
    if (succeeded(answer)) navigate('NewAndon', { raised: { ...call, id: answer.savedId } })
    return answer
  }

  // an alarm does not wait for its pictures: those that were still on their way are added to it
  const images = writePictures(pictures)
  const late = !!raised && pictures.length > readPictures(raised.andonImages).length
  useEffect(() => {
    if (late) void putAndon({ id: raised.id, andonImages: images })
  }, [late, raised?.id, images])

  return (
    <Page buttons={<Button title="确定" onPress={() => submit(raise, { failure: '操作失败，请重新尝试' })} />}>
      <Section title="按灯类别">
        <Choices
          of="andonCat"
          choices={named('andonCatName')}
          value={category}
          onChange={name => {
            setCategory(name)
            setResponders(lookUp(name))
          }}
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
        {raised && <StopClock call={raised} leave={leave} />}
      </Overlay>
    </Page>
  )
}
