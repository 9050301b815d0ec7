import type { ReactNode } from 'react'
import { Boundary } from '../components/Boundary'
import { Trouble } from './Trouble'

interface CatchProps {
  /** Closes the screen; the tabs and the app itself have no way back. */
  onBack?: () => void
  children: ReactNode
}

/** Keeps a fault in one screen. */
export const Catch = ({ onBack, children }: CatchProps) => (
  <Boundary
    fallback={retry => (
      <Trouble
        text="页面无法显示，请检查网络后重试"
        onRetry={retry}
        wayOut={onBack && { title: '返回', onPress: onBack }}
      />
    )}
  >
    {children}
  </Boundary>
)
