import * as Notifications from 'expo-notifications'
import { Platform } from 'react-native'
import { plainValues } from './keyValue'
import { drawNumber, keepNumber, numberKey } from './ownNumber'
import type { PushMessage } from './pushMessage'

/** Every message to Android names it. Those that do not arrive on it all the same, by app.config.ts. */
const channel = 'messages'

/** Where its network has no way out to the push service, a phone waits for its token for ever. */
const patience = 5000

const askForToken = async () => {
  const { granted } = await Notifications.requestPermissionsAsync()
  // whoever refuses has a phone that cannot ring; nothing is kept, since he may allow it before the next start
  if (!granted) return drawNumber()
  let timer: ReturnType<typeof setTimeout>
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(reject, patience, new Error('no answer'))
  })
  const token = Notifications.getDevicePushTokenAsync().then(async ({ data }) => {
    // also when it comes too late for this start
    await plainValues.set(numberKey, data)
    return data
  })
  return Promise.race([token, tooLate]).finally(() => clearTimeout(timer))
}

/**
 * The address under which the push service reaches this phone, as of the last start: a new one counts from
 * the next start on. Phones that no push service knows, such as those without Google's, get a number of
 * their own, and so does the phone of whoever wants no notifications.
 */
export const getDeviceId = async (): Promise<string> => {
  const known = await plainValues.get(numberKey)
  const token = askForToken().catch(error => {
    console.warn('No push token:', error.message)
    return known ?? keepNumber()
  })
  return known ?? token
}

const messageOf = ({ request }: Notifications.Notification, actionIdentifier?: string): PushMessage => {
  const { title, body } = request.content
  return { title: title ?? '', body: body ?? '', actionIdentifier }
}

/** Reports every message that arrives while the app runs and every one that the user taps. */
export const listenToPush = (listener: (message: PushMessage) => void) => {
  const isAndroid = Platform.OS === 'android'
  if (isAndroid) {
    void Notifications.setNotificationChannelAsync(channel, {
      name: '报警与提醒',
      // Alarms have to show above other apps, which only an important channel may do
      importance: Notifications.AndroidImportance.HIGH,
      // What a channel does at its first installation is up to the user from then on
      enableVibrate: true,
      vibrationPattern: [0, 400, 200, 400],
    })
  }
  Notifications.setNotificationHandler({
    handleNotification: async () => ({
      shouldShowBanner: true,
      shouldShowList: true,
      // Android takes a message without sound for one that shall not disturb: no banner, no vibration
      shouldPlaySound: isAndroid,
      shouldSetBadge: false,
    }),
  })
  const received = (notification: Notifications.Notification) => {
    const { trigger, content } = notification.request
    // What the app itself shows, below, arrives here too
    if (!trigger || !('type' in trigger) || trigger.type !== 'push') return
    listener(messageOf(notification))
    // A message to Android is data alone, which nobody else shows while the app is open
    if (trigger.remoteMessage && !trigger.remoteMessage.notification)
      void Notifications.scheduleNotificationAsync({
        content: { title: content.title, body: content.body },
        trigger: { channelId: channel },
      })
  }
  let last = ''
  const opened = ({ notification, actionIdentifier }: Notifications.NotificationResponse) => {
    const tapped = `${notification.request.identifier} ${notification.date}`
    if (actionIdentifier !== Notifications.DEFAULT_ACTION_IDENTIFIER || tapped === last) return
    last = tapped
    Notifications.clearLastNotificationResponse()
    listener(messageOf(notification, 'opened'))
  }
  const subscriptions = [
    Notifications.addNotificationReceivedListener(received),
    Notifications.addNotificationResponseReceivedListener(opened),
  ]
  // The tap that started the app
  const first = Notifications.getLastNotificationResponse()
  if (first) opened(first)
  return () => subscriptions.forEach(subscription => subscription.remove())
}

/** Receives what is sent to the whole plant. */
export const joinPlant = async (plantId: string) => {
  if (Platform.OS === 'android') await Notifications.subscribeToTopicAsync(plantId)
}
