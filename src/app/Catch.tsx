import { useEffect, useState, type ReactNode } from 'react'
import { Boundary } from '../components/Boundary'
import { isOutdated, loadNewerApp } from '../platform/newerApp'
import { Trouble } from './Trouble'
import { Waiting } from './Waiting'

interface CatchProps {
  /** Closes the screen; the tabs and the app itself have no way back. */
  onBack?: () => void
  children: ReactNode
}

/** Keeps a fault in one screen. */
export const Catch = ({ onBack, children }: CatchProps) => (
  <Boundary fallback={retry => <Fault onRetry={retry} onBack={onBack} />}>{children}</Boundary>
)

function Fault({ onRetry, onBack }: { onRetry: () => void; onBack?: () => void }) {
  const [isOld, setIsOld] = useState<boolean>()
  useEffect(() => void isOutdated().then(setIsOld), [])
  // or "重试" would turn into "重新载入" under the finger, and what is typed in the forms below be lost
  if (isOld === undefined) return <Waiting />
  const wayOut = onBack && { title: '返回', onPress: onBack }
  return isOld ? (
    // the forms below are still there, and can be saved before
    <Trouble
      text={'应用已更新，请重新载入\n填写中的内容请先保存'}
      wayOut={wayOut}
      next={{ title: '重新载入', onPress: loadNewerApp }}
    />
  ) : (
    <Trouble text="页面无法显示，请检查网络后重试" wayOut={wayOut} next={{ title: '重试', onPress: onRetry }} />
  )
}
