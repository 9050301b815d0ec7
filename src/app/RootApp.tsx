import { useEffect, useState } from 'react'
import { StatusBar } from 'react-native'
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context'
import { Covered, OverlayHost } from '../components/OverlayHost'
import { ToastHost } from '../components/ToastHost'
import { restartWhenChanged } from '../platform/keyValue'
import { speak, speechReady } from '../platform/speech'
import { listen } from '../services/events'
import { missingSettings } from '../services/settings'
import { showToast } from '../services/toast'
import { AuthLoading } from './AuthLoading'
import { Catch } from './Catch'
import { Login } from './Login'
import { Pushes } from './Pushes'
import { isSigningIn, loadMain, useShownPart } from './switch'
import { preload, useLater } from '../components/useLater'
import { Waiting } from './Waiting'

// A browser tells the notch's size only after the first picture
const metrics = initialWindowMetrics ?? {
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
  frame: { x: 0, y: 0, width: 0, height: 0 },
}

export function RootApp() {
  const part = useShownPart()
  // The first picture does not wait for what only lies above it later, nor for the screens behind the sign-in
  const [isDrawn, setIsDrawn] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => {
      setIsDrawn(true)
      void preload(loadMain)
    }, 100)
    return () => clearTimeout(timer)
  }, [])
  useEffect(() => {
    if (!isDrawn) return
    // Or a tab of a browser would go on with the records of one user and the tokens of the next
    restartWhenChanged('userId', () => !isSigningIn())
    if (missingSettings.length) showToast(`缺少设置：${missingSettings.join('、')}`)
    void speechReady().then(() => speak('欢迎进入Dovrin工业互联应用平台'))
  }, [isDrawn])
  return (
    <SafeAreaProvider initialMetrics={metrics}>
      <StatusBar barStyle="light-content" />
      <Covered>
        {part === 'AuthLoading' && <AuthLoading />}
        {part === 'LoginNavigator' && <Login />}
        {part === 'Main' && (
          <Catch>
            <SignedIn />
          </Catch>
        )}
      </Covered>
      {part !== 'AuthLoading' && <BusyMark />}
      {isDrawn && (
        <>
          <OverlayHost />
          <Pushes />
          <ToastHost />
        </>
      )}
    </SafeAreaProvider>
  )
}

function SignedIn() {
  const Main = useLater(loadMain)?.Main
  return Main ? <Main /> : <Waiting />
}

/** Shown while the last news was that a request is running. */
function BusyMark() {
  const [isBusy, setIsBusy] = useState(false)
  useEffect(() => listen('loading', setIsBusy), [])
  return isBusy && <Waiting />
}
