export interface PushMessage {
  title: string
  body: string
  /** "opened" when the user has tapped the notification. */
  actionIdentifier?: string
}
