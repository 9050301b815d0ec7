import { StyleSheet, View } from 'react-native'
import { exact } from '../../records/fields'
import { Icon } from '../Icon'
import { colors } from '../theme'

/** Five stars for a score of 1, to the nearest half: the mean of some grades lies between two of them. */
export const starsOf = (score: number) => {
  const halves = Math.round(exact(10 * score))
  return { full: Math.floor(halves / 2), half: halves % 2 === 1 }
}

/** How well somebody took part in a meeting, from 0 to 1. */
export const ScoreStars = ({ score }: { score: number | null | undefined }) => {
  const { full, half } = starsOf(Number(score ?? 0) || 0)
  return (
    <View role="img" aria-label={`${full}${half ? '颗半' : '颗'}星`} style={styles.stars}>
      {Array.from({ length: full }, (_, index) => (
        <Icon key={index} name="star" size={20} color={colors.blue} />
      ))}
      {half && (
        <View style={styles.half}>
          <Icon name="star" size={20} color={colors.blue} />
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  stars: { flexDirection: 'row' },
  half: { width: 10, overflow: 'hidden' },
})
