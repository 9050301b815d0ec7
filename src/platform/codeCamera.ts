/**
 * The user did not allow the camera, there is none, the browser keeps it from a page without HTTPS, or what reads the
 * codes could not be loaded.
 */
export type CameraProblem = 'refused' | 'missing' | 'unsafe' | 'unloaded'

export interface CodeCameraProps {
  torch: boolean
  /** It takes a while until there is a picture. */
  onReady: () => void
  /** Comes again and again while a code is in the picture. */
  onRead: (text: string) => void
  onProblem: (problem: CameraProblem) => void
}
