import { useCallback, useEffect, useState } from 'react'
// Nearly every screen is made of it: from here it comes in one file, else each screen asks for a dozen
import '../components/kit'
import { closeTopLayer, useLayers } from '../components/overlays'
import { getState } from '../models'
import { useBackButton } from '../platform/backButton'
import { ScreenStack } from '../platform/ScreenStack'
import { closeScreen, goBack } from '../services/navigation'
import { Home } from './Home'
import { rowOf } from './routes'
import { Screen } from './Screen'
import { bottom, close, open, type Stack } from './stack'
import { attachMain } from './switch'
import { tabs } from './tabs'

export { isKnown } from './stack'
export { setUser } from './user'

/** Done while the backend is still being asked for the session: the store, and the first screen's files. */
export const prepare = () => {
  getState()
  // Not with preload: the tab bar would wait until the whole screen is drawn too
  tabs.Dashboard.screen().catch(() => {})
}

/** Everything behind the sign-in: the tabs and the stack of screens above them. */
export function Main() {
  const [stack, setStack] = useState<Stack>(bottom)
  useEffect(
    () =>
      attachMain({
        navigate: (name, params) => setStack(now => open(now, name, params)),
        goBack: () => setStack(now => close(now)),
        close: key => setStack(now => close(now, key)),
      }),
    [],
  )
  const closeTop = useCallback(() => {
    if (!closeTopLayer()) goBack()
  }, [])
  useBackButton(stack.length - 1 + useLayers().length, closeTop)
  return (
    <ScreenStack
      screens={stack}
      render={(screen, isTop) => {
        // also for the tabs: the first step away from them finds the table of routes ready, and so do checks from outside
        const row = rowOf(screen.name)
        return screen.name === 'HomeNavigator' ? (
          <Home params={screen.params} isShown={isTop} />
        ) : (
          <Screen
            id={screen.key}
            row={row}
            params={screen.params}
            isShown={isTop}
            // this one, also when it is pressed again on its way out
            onBack={() => closeScreen(screen.key)}
          />
        )
      }}
      onSwipedAway={key => setStack(now => close(now, key))}
    />
  )
}
