import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, Text } from 'react-native'
import { saveOnce } from '../../components/saving/bookings'
import { Input, type InputProps } from '../../components/Input'
import { InfoRow, Page, Row, SaveButton, TextRow, useFields, useForm, type Fields } from '../../components/kit'
import { TextButton } from '../../components/TextButton'
import { colors, sizes } from '../../components/theme'
import { readAddress, readPlace } from '../../platform/place'
import type { Place } from '../../platform/placeTypes'
import type { PunchRule } from '../../records/attendance'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putGeoRule } from '../../services/operations/attendance'
import { wgs84ToBd09 } from './coordinates'
import { FenceMap } from './FenceMap'

export function PutGR({ params: rule }: ScreenProps<'PutGR'>) {
  const form = useForm(putGeoRule, { id: null, geoLocation: null, geoRadius: 50, unpunctualPenalty: null }, rule)
  const start = useFields(clockOf(rule?.geoTimeIn))
  const end = useFields(clockOf(rule?.geoTimeOut))
  const { place, setPlace, address, isLost, locate } = useMark(rule)
  const { latitude = 0, longitude = 0 } = place ?? {}

  const changed = {
    ...form.values,
    geoLongitude: longitude,
    geoLatitude: latitude,
    geoLocation: form.values.geoLocation ?? address,
    geoTimeIn: secondsOf(start.values),
    geoTimeOut: secondsOf(end.values),
  }
  // without a place nobody could punch by it
  const save = () => (place ? saveOnce(putGeoRule, changed) : '请点击地图，标注打卡地点')
  const toDetail = () => navigate('GRDetail', changed as PunchRule)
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
        fence={{ latitude, longitude, radius: Number(form.values.geoRadius) || 0 }}
        place={place}
        title="当前标注位置"
        onMove={setPlace}
      />
      {isLost && <TextButton title="无法获取当前位置，点此重试" onPress={locate} />}
      <TextRow label="打卡地点" {...form.text('geoLocation')} value={changed.geoLocation ?? ''} />
      <InfoRow label="定位经度">{longitude}</InfoRow>
      <InfoRow label="定位纬度">{latitude}</InfoRow>
      <TextRow
        label="有效半径"
        numeric
        unit="米"
        {...form.text('geoRadius')}
        onChangeText={text => form.set({ geoRadius: Number(text) || 0 })}
      />
      <ClockRow label="上班时间" {...start} />
      <ClockRow label="下班时间" {...end} />
      <TextRow label="违约罚金" numeric unit="元" {...form.text('unpunctualPenalty')} />
    </Page>
  )
}

/** Where the mark of a rule stands: a new one begins where the user is, unless he has been faster. */
const useMark = (rule: PunchRule | undefined) => {
  const [place, setPlace] = useState<Place | undefined>(
    rule && { latitude: Number(rule.geoLatitude) || 0, longitude: Number(rule.geoLongitude) || 0 },
  )
  const [address, setAddress] = useState<string>()
  const [isLost, setIsLost] = useState(false)
  const locate = async () => {
    const found = await readPlace()
    setIsLost(typeof found === 'string')
    if (typeof found === 'string') return
    setPlace(marked => marked ?? wgs84ToBd09(found))
    setAddress(await readAddress(found))
  }
  const begin = useEffectEvent(() => void (rule || locate()))
  useEffect(() => begin(), [])
  return { place, setPlace, address, isLost: isLost && !place, locate }
}

type Clock = Record<'hour' | 'minute', string | number | null>
const clockOf = (time: number | null | undefined): Clock => {
  const seconds = Number(time) || 0
  return { hour: Math.floor(seconds / 3600), minute: Math.floor((seconds % 3600) / 60) }
}
const secondsOf = ({ hour, minute }: Clock) => 3600 * Number(hour) + 60 * Number(minute)

const ClockRow = ({ label, text }: Fields<Clock> & { label: string }) => (
  <Row label={label}>
    <ClockInput accessibilityLabel={`${label}（时）`} placeholder="请输入24小时制" share={3} {...text('hour')} />
    <Text style={styles.unit}>点 : </Text>
    <ClockInput accessibilityLabel={`${label}（分）`} placeholder="请输入分钟" share={2} {...text('minute')} />
    <Text style={styles.unit}>分</Text>
  </Row>
)

const ClockInput = ({ share, ...input }: InputProps & { share: number }) => (
  // small phones have no room for both hints in the size of a value
  <Input keyboardType="numeric" style={[styles.input, { flex: share }, !input.value && styles.hint]} {...input} />
)

const styles = StyleSheet.create({
  input: { minWidth: 0, height: sizes.touch, textAlign: 'right' },
  hint: { fontSize: sizes.small },
  unit: { paddingLeft: 4, fontSize: sizes.text, color: colors.label },
})
