/**
 * The routes of the signed-in app with the parameters that each takes. Every business area adds its
 * own in src/app/routes, beside their titles and screens.
 */
export interface Routes {}
export type RouteName = keyof Routes
export type Tab = 'Dashboard' | 'Andon' | 'Work' | 'Kaizen' | 'BasicData'

export interface ScreenProps<N extends RouteName> {
  params: Routes[N]
}

export interface Navigator {
  navigate(name: string, params?: object): void
  goBack(): void
  /** Closes one screen wherever it lies, if it is still open. */
  close?(screen: string): void
  /** Notes that the work of one screen is saved: it may close, now or later. */
  finish?(screen: string): void
}

let navigator: Navigator | undefined

export const setTopLevelNavigator = (next: Navigator | undefined) => {
  navigator = next
}

type Target = RouteName | Tab | 'AuthLoading' | 'Main' | 'LoginNavigator' | 'Login'
type Params<N extends Target> = N extends RouteName ? Routes[N] : undefined

/**
 * Opens a route from anywhere, inside a screen or outside. A route that is already in the stack is
 * returned to, with the new parameters merged into its own; a tab name closes everything above the tabs.
 */
export const navigate = <N extends Target>(
  name: N,
  ...[params]: undefined extends Params<N> ? [params?: Params<N>] : [params: Params<N>]
) => navigator?.navigate(name, params as object | undefined)

// In the console of the browser it opens the screen that one is writing, before anything leads there
if (__DEV__) Object.assign(globalThis, { navigate })

/** Closes the top screen. */
export const goBack = () => navigator?.goBack()

export const closeScreen = (screen: string) => navigator?.close?.(screen)

/** For a screen that has saved its work and opened what comes next: what is done does not lie below its list. */
export const finishScreen = (screen: string) => navigator?.finish?.(screen)
