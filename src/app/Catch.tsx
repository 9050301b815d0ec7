import { Component, type ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../components/Button'
import { colors, sizes } from '../components/theme'

interface CatchProps {
  /** Closes the screen; the tabs and the app itself have no way back. */
  onBack?: () => void
  children: ReactNode
}

/** Keeps a fault in one screen, in its code or on the way to it, from taking the app down. */
export class Catch extends Component<CatchProps, { failed: boolean }> {
  state = { failed: false }

  static getDerivedStateFromError = () => ({ failed: true })

  render() {
    const { onBack, children } = this.props
    if (!this.state.failed) return children
    return (
      <View style={styles.page}>
        <Text style={styles.text}>页面无法显示，请检查网络后重试</Text>
        <View style={styles.buttons}>
          {onBack && <Button title="返回" tone="plain" onPress={onBack} />}
          <Button title="重试" onPress={() => this.setState({ failed: false })} />
        </View>
      </View>
    )
  }
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20, padding: 24 },
  text: { fontSize: sizes.text, color: colors.label, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: sizes.gap },
})
