import * as Notifications from 'expo-notifications'
import { Platform } from 'react-native'
import type { PushMessage } from './pushMessage'

/** The address under which the push service reaches this phone. */
export const getDeviceId = async (): Promise<string> => {
  const { data } = await Notifications.getDevicePushTokenAsync()
  return data
}

const messageOf = ({ request }: Notifications.Notification, actionIdentifier?: string): PushMessage => ({
  title: request.content.title ?? '',
  body: request.content.body ?? '',
  actionIdentifier,
})

/** Reports every message that arrives while the app runs and every one that the user taps. */
export const listenToPush = (listener: (message: PushMessage) => void, _address: string) => {
  Notifications.setNotificationHandler({
    handleNotification: async () => ({
      shouldShowBanner: true,
      shouldShowList: true,
      shouldPlaySound: false,
      shouldSetBadge: false,
    }),
  })
  let last = ''
  const opened = ({ notification, actionIdentifier }: Notifications.NotificationResponse) => {
    const { identifier } = notification.request
    if (actionIdentifier !== Notifications.DEFAULT_ACTION_IDENTIFIER || identifier === last) return
    last = identifier
    Notifications.clearLastNotificationResponse()
    listener(messageOf(notification, 'opened'))
  }
  const subscriptions = [
    Notifications.addNotificationReceivedListener(notification => listener(messageOf(notification))),
    Notifications.addNotificationResponseReceivedListener(opened),
  ]
  // The tap that started the app
  const first = Notifications.getLastNotificationResponse()
  if (first) opened(first)
  return () => subscriptions.forEach(subscription => subscription.remove())
}

/** Asks for leave to show notifications, and receives what is sent to the whole plant. */
export const joinPlant = async (plantId: string) => {
  await Notifications.requestPermissionsAsync()
  if (Platform.OS === 'android') await Notifications.subscribeToTopicAsync(plantId)
}

/** The phone itself shows messages that arrive while the app is open. */
export const needsBanner = false
