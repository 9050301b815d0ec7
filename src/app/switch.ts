import { shared } from '../components/shared'
import { setTopLevelNavigator, type Navigator, type RouteName, type Tab } from '../services/navigation'

/** The three parts of the app, of which one is shown. Leaving a part drops all its screens. */
export type Part = 'AuthLoading' | 'Main' | 'LoginNavigator'

const parts: Record<string, Part> = {
  AuthLoading: 'AuthLoading',
  Main: 'Main',
  LoginNavigator: 'LoginNavigator',
  Login: 'LoginNavigator',
}

export const loadMain = () => import('./Main')

const shown = shared<Part>('AuthLoading')
export const useShownPart = shown.use
export const isSigningIn = () => shown.get() === 'LoginNavigator'

/** The signed-in screens, while they are there. */
let main: Navigator | undefined
/** What Main opens as soon as it is there. */
let next: { name: string; params?: object } | undefined

const open = (name: string, params?: object) => {
  if (main) main.navigate(name, params)
  else next = { name, params }
}

setTopLevelNavigator({
  navigate(name, params) {
    if (Object.hasOwn(parts, name)) shown.set(parts[name])
    else if (main) main.navigate(name, params)
    else
      void loadMain().then(({ isKnown }) => {
        if (!isKnown(name)) return
        open(name, params)
        shown.set('Main')
      })
  },
  goBack: () => main?.goBack(),
  close: screen => main?.close?.(screen),
  finish: screen => main?.finish?.(screen),
})

/** Opens a route now or, while nobody is signed in, once somebody is. */
export const openSignedIn = (name: RouteName | Tab) => open(name)

/** Called by Main when it can navigate; returns what takes it away again. */
export const attachMain = (navigator: Navigator) => {
  main = navigator
  if (next) navigator.navigate(next.name, next.params)
  next = undefined
  return () => {
    main = undefined
  }
}
