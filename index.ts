import { registerRootComponent } from 'expo'
import { restoreSession } from './src/app/restoreSession'
import { RootApp } from './src/app/RootApp'

// Before the first picture: without a stored session that is the sign-in screen at once
void restoreSession()
registerRootComponent(RootApp)
