import { useCallback, useEffect, useLayoutEffect, useState } from 'react'
// Nearly every screen is made of it: from here it comes in one file, else each screen asks for a dozen
import '../components/kit'
import { closeTopLayer, leaveLayers, useLayers } from '../components/overlays'
import { useWaking } from '../components/screenContext'
import { getState } from '../models'
import { useBackButton } from '../platform/backButton'
import { isOwnNumber } from '../platform/ownNumber'
import { ScreenStack } from '../platform/ScreenStack'
import { listenToBackend } from '../services/messages'
import { closeScreen, goBack } from '../services/navigation'
import { putDeviceId } from '../services/session'
import { Home } from './Home'
import { showPush } from './Pushes'
import { rowOf } from './routes'
import { Screen } from './Screen'
import { bottom, close, finish, open, selectedTab, type Stack } from './stack'
import { attachMain } from './switch'

export { isKnown } from './stack'
export { setUser } from './user'

/** Everything behind the sign-in: the tabs and the stack of screens above them. */
export function Main() {
  const [stack, setStack] = useState<Stack>(bottom)
  useEffect(
    () =>
      attachMain({
        navigate: (name, params) => setStack(now => open(now, name, params)),
        goBack: () => setStack(now => close(now)),
        close: key => setStack(now => close(now, key)),
        finish: key => setStack(now => finish(now, key)),
      }),
    [],
  )
  // Who leaves a screen has answered its question with no
  const place = `${selectedTab(stack[0].params)} ${stack.at(-1)?.key}`
  useLayoutEffect(() => leaveLayers, [place])
  // The first step away from the tabs finds the table of routes ready
  useEffect(() => {
    const timer = setTimeout(() => rowOf('HomeNavigator'), 100)
    return () => clearTimeout(timer)
  }, [])
  const { deviceId } = getState().device
  const isPushed = !isOwnNumber(deviceId)
  // What no push service brings here comes for as long as the app is open
  useEffect(() => (isPushed ? undefined : listenToBackend(showPush)), [isPushed])
  // An account rings on one phone only: the one that was taken up last
  useWaking(() => {
    if (isPushed) void putDeviceId({ deviceId })
  })
  const closeTop = useCallback(() => {
    if (!closeTopLayer()) goBack()
  }, [])
  useBackButton(stack.length - 1 + useLayers().length, closeTop)
  return (
    <ScreenStack
      screens={stack}
      render={(screen, isTop) =>
        screen.name === 'HomeNavigator' ? (
          <Home params={screen.params} isShown={isTop} />
        ) : (
          <Screen
            id={screen.key}
            row={rowOf(screen.name)}
            params={screen.params}
            isShown={isTop}
            // this one, also when it is pressed again on its way out
            onBack={() => closeScreen(screen.key)}
          />
        )
      }
      onSwipedAway={key => setStack(now => close(now, key))}
    />
  )
}
