import { useEffect, useState, type ReactNode } from 'react'
import { Button } from '../../components/Button'
import { Overlay } from '../../components/Overlay'
import { PictureStrip } from '../../components/PictureStrip'
import { act, Choices, named, Page, readMe, Section, step, TextRow, useMe, useSubmit } from '../../components/kit'
import { useGoBack } from '../../components/screenContext'
import { SharedWork, useWork } from '../../components/useWork'
import { readRows, useSlice } from '../../models'
import type { AndonRecord } from '../../records/andon'
import { sameId } from '../../records/fields'
import { succeeded } from '../../services/api'
import { within } from '../../services/insist'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putAndon } from '../../services/operations/andon'
import { readPictures, writePictures } from '../../services/pictures'
import { callTitle } from './calls'
import { StopClock } from './StopClock'

/** A call for help waits for nobody: what is not known by now is left open. */
const soon = <T,>(answer: Promise<T>) => within(2000, answer)

const OwnWork = ({ children }: { children: ReactNode }) => <SharedWork value={useWork()}>{children}</SharedWork>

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
  const [calls, setCalls] = useState<readonly AndonRecord[]>([])
  const isFilledIn = (call: AndonRecord) => call.breakdownCategory === (category ?? null)
  const own = calls.find(isFilledIn)

  // who raises another alarm before the first is known to have arrived has two stops to end
  const [stops, setStops] = useState<readonly AndonRecord[]>([])
  const stop = stops.at(-1)
  // another alarm may be filled in beneath the clock, which nobody has raised yet
  const isUnsent = (!!category || !!description) && ![...calls, ...stops].some(isFilledIn)
  const [opened, setOpened] = useState<AndonRecord>()
  if (raised && raised !== opened) {
    setOpened(raised)
    setStops([...stops.filter(({ id }) => !sameId(id, raised.id)), raised])
  }

  const lookUp = (name: string) =>
    readRows('andonResp', { LINE_NAME$eq: lineName, STATION_NAME$eq: opStation, ANDON_CAT$eq: name })

  const findResponders = async () => (category ? ((await responders) ?? lookUp(category)) : [])

  const submit = useSubmit()
  const raise = async () => {
    const [found] = (await soon(findResponders())) ?? []
    const call = {
      lineId,
      lineName,
      stationName: opStation,
      breakdownCategory: category ?? null,
      discription: description ?? null,
      andonImages: writePictures(pictures),
      claimer: (me ?? (await soon(readMe())))?.realName,
      claimerId: userId,
      startTime: Date.now(),
      responder: found?.responder ?? null,
      responderId: found?.responderId ?? null,
      deviceId: found?.deviceId ?? null,
    }
    // one stop, though the next press may know more of it, and of who responds
    const about = { lineId, opStation, category }
    const answer = await act(`${callTitle(call)} 按灯`, [{ ...step(putAndon, call)!, about, isUrgent: true }])
    if (succeeded(answer)) {
      const stored = { ...call, id: answer.savedId }
      setCalls(now => [stored, ...now])
      // opens this screen again if it was left meanwhile: the line stands still all the same
      navigate('NewAndon', { raised: stored })
    }
    return answer
  }

  // an alarm does not wait for its pictures: those that were still on their way are added to it
  const images = writePictures(pictures)
  const late = !!own && pictures.length > readPictures(own.andonImages).length
  useEffect(() => {
    if (late) void putAndon({ id: own.id, andonImages: images })
  }, [late, own?.id, images])

  return (
    <Page
      buttons={
        // a leak does not wait for the answer to a machine that has stopped
        <OwnWork key={category}>
          <Button title="确定" onPress={() => submit(raise, { failure: '操作失败，请重新尝试' })} />
        </OwnWork>
      }
    >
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
      <Overlay visible={!!stop} place="full">
        {stop && (
          <StopClock
            key={stop.id}
            call={stop}
            leave={stops.length > 1 || isUnsent ? undefined : leave}
            onEnd={() => setStops(stops.slice(0, -1))}
          />
        )}
      </Overlay>
    </Page>
  )
}
