/*
 * Draws a day of one room as a bar of equal slots with the hours written below. A slot turns grey
 * once its end, the start of the next slot, has been reached. Bookings are laid over the slots by
 * position, so they cover the grey too.
 */
import { StyleSheet, Text, View } from 'react-native'
import { boxed, colors } from '../../components/theme'
import { hours, placeOnBar, slotCount, slotStart, type Booking } from './slots'

interface DayBarProps {
  day: Date
  bookings: readonly Booking[]
  now: number
}

/**
 * Turns a share into a style value: 0.25 becomes "25%". `as const` keeps the type a percentage and
 * not just a string.
 */
const percent = (share: number) => `${100 * share}%` as const
/**
 * Labels stand at both ends, so there is one gap fewer than hours: 13 hours would make 12 gaps of
 * about 8.33% each. A label is one gap wide and starts half a gap early, which centres it on its
 * hour.
 */
const hourWidth = 1 / (hours.length - 1)

/** A room's day at a glance: what is over, and what is taken. */
export const DayBar = ({ day, bookings, now }: DayBarProps) => (
  <View aria-hidden style={styles.frame}>
    <View style={styles.bar}>
      {Array.from({ length: slotCount }, (_, slot) => (
        <View key={slot} style={[styles.slot, slotStart(day, slot + 1) <= now && styles.over]} />
      ))}
      {bookings.map((booking, index) => {
        // Both are shares of the bar's whole width.
        const { left, width } = placeOnBar(day, booking)
        return <View key={index} style={[styles.booking, { left: percent(left), width: percent(width) }]} />
      })}
    </View>
    {hours.map((hour, index) => (
      <Text key={hour} {...boxed} style={[styles.hour, { left: percent((index - 0.5) * hourWidth) }]}>
        {hour}
      </Text>
    ))}
  </View>
)

const styles = StyleSheet.create({
  frame: { height: 36, marginTop: 12, marginHorizontal: 4 },
  bar: { flexDirection: 'row', height: 18, overflow: 'hidden', backgroundColor: colors.page },
  slot: { flex: 1 },
  over: { backgroundColor: '#ddd' },
  booking: {
    position: 'absolute',
    height: 18,
    borderLeftWidth: 1,
    borderColor: colors.card,
    backgroundColor: colors.blue,
  },
  hour: {
    position: 'absolute',
    top: 20,
    width: percent(hourWidth),
    textAlign: 'center',
    fontSize: 10,
    lineHeight: 14,
    color: colors.faint,
  },
})
