import { CommonActions, NavigationContainer, useNavigationContainerRef } from '@react-navigation/native'
import { createNativeStackNavigator } from '@react-navigation/native-stack'
import { useCallback, useEffect, useRef } from 'react'
import { StyleSheet, View } from 'react-native'
import { HeaderBar } from './HeaderBar'
import { Home } from './Home'
import { isRoute, routes } from './routes'
import { StackScreen } from './StackScreen'
import { attachMain } from './switch'
import { tabs } from './tabs'

const Stack = createNativeStackNavigator()

const screens = Object.keys(routes).map(name => (
  <Stack.Screen key={name} name={name} component={name === 'HomeNavigator' ? Home : StackScreen} />
))

const isTab = (name: string) => Object.hasOwn(tabs, name)

export const isKnown = (name: string) => isTab(name) || isRoute(name)

// Returns to a route that is in the stack already, instead of opening it a second time
const returning = { pop: true, merge: true }

/** Everything behind the sign-in: the tabs and the stack of screens above them. */
export function Main() {
  const container = useNavigationContainerRef()
  const detach = useRef<() => void>(undefined)
  useEffect(() => () => detach.current?.(), [])
  const attach = useCallback(() => {
    detach.current = attachMain({
      navigate(name, params) {
        if (isTab(name)) container.dispatch(CommonActions.navigate('HomeNavigator', { tab: name }, returning))
        else if (isRoute(name)) container.dispatch(CommonActions.navigate(name, params, returning))
      },
      goBack: () => {
        if (container.canGoBack()) container.goBack()
      },
    })
  }, [container])
  return (
    <NavigationContainer ref={container} onReady={attach}>
      <Stack.Navigator
        screenOptions={{ headerShown: false }}
        layout={({ state, children }) => (
          <View style={styles.fill}>
            {children}
            <HeaderBar route={state.routes[state.index]} />
          </View>
        )}
      >
        {screens}
      </Stack.Navigator>
    </NavigationContainer>
  )
}

const styles = StyleSheet.create({ fill: { flex: 1 } })
