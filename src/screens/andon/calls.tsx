import { useEffect, useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View, type ViewStyle } from 'react-native'
import { Glyph } from '../../components/Glyph'
import { useRows } from '../../components/kit'
import { Picture } from '../../components/Picture'
import { card, colors, pressed, sizes } from '../../components/theme'
import { useSlice } from '../../models'
import type { AndonRecord } from '../../records/andon'
import { sameId } from '../../records/fields'
import { timeDiff2Minute, toDate, type Moment } from '../../services/dates'
import { navigate } from '../../services/navigation'
import { queryAndon } from '../../services/operations/andon'
import { readPictures } from '../../services/pictures'

export const newestFirst = { GMT_CREAT$orderBy: 'DESC' } as const

/** The station that calls and the kind of help that it needs. */
export const callTitle = ({ lineName, stationName, breakdownCategory }: AndonRecord) =>
  [lineName, stationName, breakdownCategory].filter(Boolean).join('-')

export const CallHeading = ({ call }: { call: AndonRecord }) => (
  <Text role="heading" style={styles.heading}>
    {callTitle(call)}
  </Text>
)

/** The user's own calls, with nothing between them and the tabs that going back would open again. */
export const showMyCalls = () => {
  navigate('Andon')
  navigate('AndonM')
}

/** The minutes that have begun since then, by a clock that may be behind the caller's; they go on by themselves. */
export function useMinutesSince(moment: Moment | null | undefined) {
  const [, redraw] = useState(0)
  useEffect(() => {
    const timer = setInterval(() => redraw(Date.now()), 60_000)
    return () => clearInterval(timer)
  }, [])
  return Number.isNaN(toDate(moment ?? '').getTime()) ? undefined : Math.max(0, timeDiff2Minute(moment!))
}

/** The stop that the user has called and not yet ended: the way back to its clock, which closes with the app. */
export function useOwnStop(call: AndonRecord) {
  const { userId } = useSlice('login')
  const isMine = sameId(call.claimerId, userId)
  const [now = call] = useRows(queryAndon, { ID$eq: isMine ? call.id : null }, 'refreshAndonM').rows
  return isMine && !now.endTime ? now : undefined
}

interface CallRowProps {
  call: AndonRecord
  onPress: () => void
  /** Behind the siren of a call without a picture. */
  siren: ViewStyle
  /** At the right of the title. */
  corner?: ReactNode
  /** Below the description. */
  children: ReactNode
}

/** One call among others. */
export const CallRow = ({ call, onPress, siren, corner, children }: CallRowProps) => {
  const [picture] = readPictures(call.andonImages)
  return (
    <Pressable role="button" onPress={onPress} style={state => [card, styles.row, pressed(state)]}>
      {picture ? (
        <Picture reference={picture} size={60} />
      ) : (
        <View style={[styles.disc, siren]}>
          <Glyph name="siren" size={36} color={colors.card} />
        </View>
      )}
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text style={styles.title}>{callTitle(call)}</Text>
          {corner}
        </View>
        <Text style={styles.description}>{call.discription}</Text>
        <View style={styles.line}>{children}</View>
      </View>
    </Pressable>
  )
}

/** A long stop stands out. */
export const StopMinutes = ({ minutes }: { minutes: number | null | undefined }) =>
  minutes != null && (
    <View style={styles.box}>
      <Text style={[styles.minutes, minutes > 15 && { color: colors.red }]}>{minutes} 分钟</Text>
    </View>
  )

export const CallStatus = ({ call: { status }, labels }: { call: AndonRecord; labels: readonly string[] }) => (
  <Text style={[styles.status, { color: [colors.red, colors.text][status ?? 0] ?? colors.green }]}>
    {labels[status ?? 0]}
  </Text>
)

const styles = StyleSheet.create({
  heading: {
    padding: sizes.edge,
    paddingBottom: 10,
    fontSize: sizes.large,
    lineHeight: 22,
    fontWeight: '600',
    color: colors.text,
  },
  row: { flexDirection: 'row', gap: sizes.gap },
  disc: { width: 60, height: 60, borderRadius: 30, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  title: { flex: 1, fontSize: sizes.text, lineHeight: 20, fontWeight: '600', color: colors.text },
  description: { fontSize: sizes.small, lineHeight: 18, color: colors.label },
  box: { paddingVertical: 2, paddingHorizontal: 8, borderRadius: sizes.smallRadius, backgroundColor: '#000' },
  minutes: { fontSize: sizes.small, lineHeight: 18, color: colors.card, fontVariant: ['tabular-nums'] },
  status: { marginLeft: 'auto', fontSize: sizes.small, lineHeight: 18, fontWeight: '600' },
})
