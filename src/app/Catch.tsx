import type { ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Boundary } from '../components/Boundary'
import { Button } from '../components/Button'
import { colors, sizes } from '../components/theme'

interface CatchProps {
  /** Closes the screen; the tabs and the app itself have no way back. */
  onBack?: () => void
  children: ReactNode
}

/** Keeps a fault in one screen. */
export const Catch = ({ onBack, children }: CatchProps) => (
  <Boundary
    fallback={retry => (
      <View style={styles.page}>
        <Text style={styles.text}>页面无法显示，请检查网络后重试</Text>
        <View style={styles.buttons}>
          {onBack && <Button title="返回" tone="plain" onPress={onBack} />}
          <Button title="重试" onPress={retry} />
        </View>
      </View>
    )}
  >
    {children}
  </Boundary>
)

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20, padding: 24 },
  text: { fontSize: sizes.text, color: colors.label, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: sizes.gap },
})
