import { StyleSheet, View } from 'react-native'
import type { ScreenStackProps } from './stackProps'

/** Screens lying on each other, of which a browser draws the top one alone. */
export const ScreenStack = <S extends { key: string }>({ screens, render }: ScreenStackProps<S>) => (
  <View style={styles.fill}>
    {screens.map((screen, index) => {
      const isTop = index === screens.length - 1
      return (
        <View key={screen.key} style={isTop ? styles.fill : styles.hidden}>
          {render(screen, isTop)}
        </View>
      )
    })}
  </View>
)

const styles = StyleSheet.create({ fill: { flex: 1 }, hidden: { display: 'none' } })
