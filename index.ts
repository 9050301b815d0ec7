// Before everything: it brings what loads the other files, and browsers run a module only when it is used
import 'expo'
import { registerRootComponent } from 'expo'
import { Platform } from 'react-native'
import { restoreSession } from './src/app/restoreSession'
import { RootApp } from './src/app/RootApp'

// Before the first picture: without a stored session that is the sign-in screen at once
const session = restoreSession()
const start = () => registerRootComponent(RootApp)
// A page shows its logo until then. To draw a waiting sign in between would only hold up the first screen
if (Platform.OS === 'web') void Promise.race([session, new Promise(go => setTimeout(go, 500))]).finally(start)
else start()
