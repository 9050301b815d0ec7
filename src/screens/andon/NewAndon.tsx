import { useEffect, useState, type ReactNode } from 'react'
import { Button } from '../../components/Button'
import { Overlay } from '../../components/Overlay'
import { PictureStrip } from '../../components/PictureStrip'
import { act, Choices, named, Page, readMe, Section, step, TextRow, useMe, useSubmit } from '../../components/kit'
import { useGoBack } from '../../components/screenContext'
import { SharedWork, useWork } from '../../components/useWork'
import { readRows, useSlice } from '../../models'
import type { AndonRecord, AndonResponder } from '../../records/andon'
import { sameId } from '../../records/fields'
import { succeeded } from '../../services/api'
import { within } from '../../services/insist'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putAndon, queryAndonCat, queryAndonResp } from '../../services/operations/andon'
import { readPictures, writePictures } from '../../services/pictures'
import { hideToast, showToast } from '../../services/toast'
import { callTitle } from './calls'
import { StopClock } from './StopClock'

const OwnWork = ({ children }: { children: ReactNode }) => <SharedWork value={useWork()}>{children}</SharedWork>

/** Calls for help at the scanned station, and counts the minutes until production goes on. */
export function NewAndon({ params: { lineName, raised } }: ScreenProps<'NewAndon'>) {
  const { lineId, opStation } = useSlice('workScan')
  const { userId } = useSlice('login')
  const { me } = useMe()
  const leave = useGoBack()
  const [category, setCategory] = useState<string>()
  const [responders, setResponders] = useState<Promise<AndonResponder[] | undefined>>()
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

  const questionOf = (name: string) => ({ LINE_NAME$eq: lineName, STATION_NAME$eq: opStation, ANDON_CAT$eq: name })

  /** Who responds; nobody where the backend fails to tell, and nothing while there is no network for the alarm either. */
  const findResponders = async (name: string) => {
    // the question of the choice may hang on a connection that is gone
    const rows = await within(3000, responders!)
    if (rows) return rows
    const other = queryAndonCat()
    const answer = await queryAndonResp(questionOf(name))
    // where anything else is answered there is a network
    return answer || (await other) ? (answer?.dataSource ?? []) : undefined
  }

  const submit = useSubmit()
  const raise = async () => {
    const startTime = Date.now()
    const where = { lineId, lineName, stationName: opStation, breakdownCategory: category ?? null }
    const name = `${callTitle(where)} 按灯`
    const found = category ? await findResponders(category) : []
    if (!found) return { name }
    const [first] = found
    const call = {
      ...where,
      discription: description ?? null,
      andonImages: writePictures(pictures),
      claimer: (me ?? (await readMe()))?.realName,
      claimerId: userId,
      startTime,
      responder: first?.responder ?? null,
      responderId: first?.responderId ?? null,
      deviceId: first?.deviceId ?? null,
    }
    const answer = await act(name, [step(putAndon, call)])
    if (succeeded(answer)) {
      // it is confirmed now
      hideToast()
      const stored = { ...call, id: answer.savedId }
      setCalls(now => [stored, ...now])
      // of several that arrive at once only the last one is told below
      setStops(now => [...now.filter(({ id }) => !sameId(id, stored.id)), stored])
      // opens this screen again if it was left meanwhile: the line stands still all the same
      navigate('NewAndon', { raised: stored })
    }
    return answer
  }
  /** Who stands beside a machine that has stopped must not wait for long in the belief that he was heard. */
  const raiseAloud = () => {
    const timer = setTimeout(() => showToast('报警尚未确认送达，请直接联系相关人员'), 10_000)
    return raise().finally(() => clearTimeout(timer))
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
          <Button title="确定" onPress={() => submit(raiseAloud, { failure: '操作失败，请重新尝试' })} />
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
            setResponders(readRows('andonResp', questionOf(name)))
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
