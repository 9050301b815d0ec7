import type { PushMessage } from '../platform/pushMessage'
import { speak } from '../platform/speech'
import { refresh } from '../services/events'
import { openSignedIn } from './switch'

const screens = {
  按灯报警: 'Andon',
  绩效阶段提醒: 'KpiStage',
  会议提醒: 'MyMeeting',
  上岗提醒: 'WorkArrange',
} as const

const opensScreen = (title: string): title is keyof typeof screens => Object.hasOwn(screens, title)

/** Every message is read aloud; one that the user has opened leads to its screen. */
export const answerPush = ({ title, body, actionIdentifier }: PushMessage) => {
  speak(`${title} ${body}`)
  if (title === '按灯报警') refresh('refreshAndonM')
  if (title === '会议提醒') refresh('refreshMeeting')
  if (actionIdentifier === 'opened' && opensScreen(title)) openSignedIn(screens[title])
}
