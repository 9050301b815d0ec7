import { Platform, StyleSheet } from 'react-native'
import { ScreenStack as NativeStack, ScreenStackItem } from 'react-native-screens'
import type { ScreenStackProps } from './stackProps'

/** Screens lying on each other, with the phone's own transitions and its swipe back. */
export const ScreenStack = <S extends { key: string }>({ screens, render, onSwipedAway }: ScreenStackProps<S>) => (
  <NativeStack style={styles.fill}>
    {screens.map((screen, index) => {
      const isTop = index === screens.length - 1
      return (
        <ScreenStackItem
          key={screen.key}
          screenId={screen.key}
          activityState={2}
          headerConfig={{ hidden: true }}
          // on an iPhone the top screen decides this, not the root's status bar
          statusBarStyle="light"
          // Android's back key is answered in JavaScript
          gestureEnabled={Platform.OS === 'ios'}
          // or iOS 26 closes a form by a swipe anywhere on it
          fullScreenSwipeEnabled={false}
          nativeBackButtonDismissalEnabled={false}
          onDismissed={() => onSwipedAway(screen.key)}
          aria-hidden={!isTop}
          style={StyleSheet.absoluteFill}
        >
          {render(screen, isTop)}
        </ScreenStackItem>
      )
    })}
  </NativeStack>
)

const styles = StyleSheet.create({ fill: { flex: 1 } })
