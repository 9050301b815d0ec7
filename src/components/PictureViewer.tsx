import { lazy, Suspense } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { Overlay } from './Overlay'
import { colors } from './theme'

// brings the gesture and animation libraries, a megabyte in browsers
const ZoomGallery = lazy(() => import('./ZoomGallery').then(module => ({ default: module.ZoomGallery })))

interface PictureViewerProps {
  pictures: readonly string[]
  /** The index of the picture to start with; without one the viewer is closed. */
  at: number | undefined
  onClose: () => void
}

export function PictureViewer({ pictures, at, onClose }: PictureViewerProps) {
  return (
    <Overlay visible={at !== undefined} place="full" onClose={onClose}>
      <View style={styles.back}>
        <Suspense fallback={<ActivityIndicator color={colors.card} style={styles.back} />}>
          <ZoomGallery pictures={pictures} start={at ?? 0} onClose={onClose} />
        </Suspense>
      </View>
    </Overlay>
  )
}

const styles = StyleSheet.create({ back: { flex: 1, backgroundColor: '#000' } })
