import { useEffect } from 'react'
import { StyleSheet, View } from 'react-native'
import { colors } from '../components/theme'
import { restoreSession } from './restoreSession'

/** The empty screen while the session of the last visit is taken up. */
export function AuthLoading() {
  useEffect(() => void restoreSession(), [])
  return <View style={styles.page} />
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: colors.page } })
