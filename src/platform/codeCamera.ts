/** The user did not allow the camera, or there is none. */
export type CameraProblem = 'refused' | 'missing'

export interface CodeCameraProps {
  torch: boolean
  /** Comes again and again while a code is in the picture. */
  onRead: (text: string) => void
  onProblem: (problem: CameraProblem) => void
}
