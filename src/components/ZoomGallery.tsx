/*
 * Shows pictures to page through and zoom, opening at `start`. A tap on a picture and the cross at
 * the upper right both end in `onClose`; it is the caller who takes the gallery away.
 */
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import { Gallery } from 'react-native-zoom-toolkit'
import { pictureUri } from '../services/pictures'
import { IconButton } from './IconButton'
import { useInsets } from './insets'
import { colors } from './theme'

interface ZoomGalleryProps {
  /**
   * Each string is also the key of its page, so the same picture twice would give two pages one
   * key.
   */
  pictures: readonly string[]
  /**
   * An index into `pictures`, counted from 0.
   */
  start: number
  onClose: () => void
}

export function ZoomGallery({ pictures, start, onClose }: ZoomGalleryProps) {
  // A window 800 high gives each picture a box of 640, in which it is contained whole.
  const { width, height } = useWindowDimensions()
  const { top } = useInsets()
  return (
    <GestureHandlerRootView style={styles.fill}>
      <Gallery
        data={[...pictures]}
        initialIndex={start}
        keyExtractor={picture => picture}
        renderItem={picture => (
          <Image source={{ uri: pictureUri(picture) }} style={{ width, height: height * 0.8 }} resizeMode="contain" />
        )}
        onTap={onClose}
      />
      <View style={[styles.close, { top }]}>
        <IconButton icon="cross" label="关闭图片" color={colors.card} size={32} onPress={onClose} />
      </View>
    </GestureHandlerRootView>
  )
}

const styles = StyleSheet.create({ fill: { flex: 1 }, close: { position: 'absolute', right: 8 } })
