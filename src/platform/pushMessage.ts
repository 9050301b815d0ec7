export interface PushMessage {
  title: string
  body: string
  /** When it was sent, in milliseconds: whoever was offline gets it later. */
  time?: number
  /** "opened" when the user has tapped the notification. */
  actionIdentifier?: string
}
