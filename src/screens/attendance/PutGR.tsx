/*
 * Creates or edits a punch rule: a place on the map, a radius, two times and a penalty. A new rule
 * starts at the position measured by useHere until a tap on the map puts another into the form;
 * both sources give BD-09 coordinates, which FenceMap expects. After an edit the detail screen is
 * opened with the form's values.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { ClockRow, InfoRow, Page, SaveButton, TextRow, useForm } from '../../components/kit'
import { TextButton } from '../../components/TextButton'
import { readAddress, readPlace } from '../../platform/place'
import type { PunchRule } from '../../records/attendance'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putGeoRule } from '../../services/operations/attendance'
import { wgs84ToBd09 } from './coordinates'
import { FenceMap } from './FenceMap'

const clock = { units: ['点 : ', '分'], hints: ['请输入24小时制', '请输入分钟'] } as const

export function PutGR({ params: rule }: ScreenProps<'PutGR'>) {
  const form = useForm(
    putGeoRule,
    {
      id: null,
      geoLongitude: null,
      geoLatitude: null,
      geoLocation: null,
      geoTimeIn: 0,
      geoTimeOut: 0,
      geoRadius: 50,
      unpunctualPenalty: null,
    },
    rule,
  )
  const { here, isLost, locate } = useHere(!rule)
  // What the form holds wins, and the measured position fills in where it holds null or undefined.
  // The form itself is never given the measured values, so saving a new rule must send this mark
  // along.
  const mark = {
    geoLongitude: form.values.geoLongitude ?? here.geoLongitude,
    geoLatitude: form.values.geoLatitude ?? here.geoLatitude,
    geoLocation: form.values.geoLocation ?? here.geoLocation,
  }
  // Without a mark, place falls back to 0 and 0, so isMarked and not place tells whether there is
  // something to save.
  const isMarked = mark.geoLatitude != null
  const place = { latitude: Number(mark.geoLatitude) || 0, longitude: Number(mark.geoLongitude) || 0 }
  const { geoRadius } = form.changes
  // without a place nobody could punch by it
  const save = () =>
    isMarked
      ? form.save({ ...(!rule && mark), ...(geoRadius !== undefined && { geoRadius: Number(geoRadius) }) })
      : '请点击地图，标注打卡地点'
  // Hands over the form's values, since rule still holds what stood before the edit.
  const toDetail = () => navigate('GRDetail', form.values as PunchRule)
  return (
    <Page
      buttons={
        <SaveButton
          title="保存"
          save={save}
          refreshes="refreshGr"
          failure="保存失败，请重新发送！"
          {...(rule && { leave: toDetail })}
        />
      }
    >
      <FenceMap
        fence={{ ...place, radius: Number(form.values.geoRadius) || 0 }}
        place={isMarked ? place : undefined}
        title="当前标注位置"
        onMove={({ latitude, longitude }) => form.set({ geoLatitude: latitude, geoLongitude: longitude })}
      />
      {isLost && !isMarked && <TextButton title="无法获取当前位置，点此重试" onPress={locate} />}
      <TextRow label="打卡地点" {...form.text('geoLocation')} value={mark.geoLocation ?? ''} />
      <InfoRow label="定位经度">{place.longitude}</InfoRow>
      <InfoRow label="定位纬度">{place.latitude}</InfoRow>
      <TextRow label="有效半径" numeric unit="米" {...form.text('geoRadius')} />
      <ClockRow label="上班时间" {...clock} {...form.choice('geoTimeIn')} />
      <ClockRow label="下班时间" {...clock} {...form.choice('geoTimeOut')} />
      <TextRow label="违约罚金" numeric unit="元" {...form.text('unpunctualPenalty')} />
    </Page>
  )
}

/** Where the user is: there a new rule has its mark until he sets another one. */
const useHere = (isWanted: boolean) => {
  const [here, setHere] = useState<Pick<PunchRule, 'geoLatitude' | 'geoLongitude' | 'geoLocation'>>({})
  const [isLost, setIsLost] = useState(false)
  const locate = async () => {
    const found = await readPlace()
    // A string from readPlace means failure, anything else is a place; a later success clears the
    // failure.
    setIsLost(typeof found === 'string')
    if (typeof found === 'string') return
    const { latitude: geoLatitude, longitude: geoLongitude } = wgs84ToBd09(found)
    setHere({ geoLatitude, geoLongitude })
    // The position is already set, so the map need not wait for the address. The lookup takes the
    // point as measured, in WGS-84, and the second setHere repeats the coordinates because it
    // replaces the whole state.
    const geoLocation = await readAddress(found)
    setHere({ geoLatitude, geoLongitude, geoLocation })
  }
  // The position is asked for on mounting, not after each render, and not at all for an existing
  // rule, where isWanted is false.
  const begin = useEffectEvent(() => void (isWanted && locate()))
  useEffect(() => begin(), [])
  return { here, isLost, locate }
}
