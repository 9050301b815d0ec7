import type { ReactNode } from 'react'
import { StyleSheet, Text } from 'react-native'
import { colors, sizes } from '../theme'
import { useUnfinished } from './bookings'

/** Above the rows of a queue: what has left it, or may have, although it is not all booked yet. */
export const useLeftovers = <R,>(queue: string, card: (record: R) => ReactNode) => {
  const records = useUnfinished<R>(queue)
  if (!records.length) return undefined
  return (
    <>
      <Text role="alert" style={styles.unfinished}>
        以下记录尚未全部入账，请继续完成
      </Text>
      {records.map(card)}
    </>
  )
}

const styles = StyleSheet.create({
  unfinished: { margin: sizes.edge, marginBottom: 0, color: colors.red, fontSize: sizes.small },
})
