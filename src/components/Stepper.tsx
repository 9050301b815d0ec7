import { StyleSheet, Text, View } from 'react-native'
import { formatDate, getFrontDay, getNextDay, toDate } from '../services/dates'
import { IconButton } from './IconButton'
import { colors, sizes } from './theme'
import { useNow } from './useNow'

interface StepperProps {
  caption: string
  /** What the arrows say to a screen reader. */
  labels: readonly [back: string, on: string]
  onStep: (by: -1 | 1) => void
}

/** Turns the pages of a calendar above the list that belongs to the page. */
export const Stepper = ({ caption, labels, onStep }: StepperProps) => (
  <View style={styles.row}>
    <IconButton icon="triangle-left" label={labels[0]} onPress={() => onStep(-1)} />
    <Text style={styles.caption}>{caption}</Text>
    <IconButton icon="triangle-right" label={labels[1]} onPress={() => onStep(1)} />
  </View>
)

interface DayStepperProps {
  /** As "2027-01-20". */
  day: string
  onChange: (day: string) => void
}

export function DayStepper({ day, onChange }: DayStepperProps) {
  const today = formatDate(useNow())
  return (
    <Stepper
      caption={day === today ? '今日' : day}
      labels={['前一天', '后一天']}
      onStep={by => onChange((by < 0 ? getFrontDay : getNextDay)(toDate(day).getTime()))}
    />
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 20,
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  caption: { minWidth: 130, textAlign: 'center', fontSize: sizes.title, fontWeight: '600', color: colors.text },
})
