import type { ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { RecordCard } from '../../components/kit'
import { Picture } from '../../components/Picture'
import { colors, sizes } from '../../components/theme'
import type { TrainingProgramme } from '../../records/talent'

interface PlanCardProps {
  plan: TrainingProgramme
  /** Below the name of the course. */
  note: ReactNode
  onPress: () => void
  children: ReactNode
}

/** A training plan with the picture of its course. */
export const PlanCard = ({ plan, note, onPress, children }: PlanCardProps) => (
  <RecordCard onPress={onPress}>
    <View style={styles.plan}>
      <Picture reference={plan.courseImage} size={80} icon="open-book" />
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.name}>
          {plan.courseName || '暂无'}
        </Text>
        <Text numberOfLines={1} style={styles.note}>
          {note}
        </Text>
        {children}
      </View>
    </View>
  </RecordCard>
)

const styles = StyleSheet.create({
  plan: { width: '100%', flexDirection: 'row', gap: sizes.gap },
  texts: { flex: 1, gap: 2 },
  name: { fontSize: sizes.large, lineHeight: 22, fontWeight: '600', color: colors.text },
  note: { fontSize: sizes.small, lineHeight: 20, color: colors.label },
})
