export interface PushMessage {
  title: string
  body: string
  /** When it was sent, in milliseconds: whoever was offline or looked elsewhere finds it later, when it may be over. */
  time?: number
  /** "opened" when the user has tapped the notification. */
  actionIdentifier?: string
}
