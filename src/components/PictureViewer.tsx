import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { Overlay } from './Overlay'
import { colors } from './theme'
import { useLater } from './useLater'

// brings the gesture and animation libraries, a megabyte in browsers
const load = () => import('./ZoomGallery')

interface GalleryProps {
  pictures: readonly string[]
  start: number
  onClose: () => void
}

function Gallery(props: GalleryProps) {
  const ZoomGallery = useLater(load)?.ZoomGallery
  return ZoomGallery ? <ZoomGallery {...props} /> : <ActivityIndicator color={colors.card} style={styles.back} />
}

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
        <Gallery pictures={pictures} start={at ?? 0} onClose={onClose} />
      </View>
    </Overlay>
  )
}

const styles = StyleSheet.create({ back: { flex: 1, backgroundColor: '#000' } })
