import { useState } from 'react'
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import { Glyph } from '../../components/Glyph'
import { colors } from '../../components/theme'
import { pictureUri } from '../../services/pictures'

/** Pictures side by side over the whole width; without any that were ever chosen a drawing of its own. */
export function Banner({ pictures }: { pictures: readonly string[] | undefined }) {
  // Never 0, as in `Swiper`
  const [width, setWidth] = useState(useWindowDimensions().width)
  const [shown, setShown] = useState(0)
  const size = { width, height: width / 3 }
  return (
    <View onLayout={({ nativeEvent }) => setWidth(old => nativeEvent.layout.width || old)}>
      <ScrollView
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={32}
        onScroll={({ nativeEvent: { contentOffset, layoutMeasurement } }) => {
          if (Math.abs(layoutMeasurement.width - width) < 1) setShown(Math.round(contentOffset.x / width))
        }}
        style={[size, styles.strip]}
      >
        {pictures?.map((picture, place) => (
          <Image
            key={picture}
            aria-label={`宣传图片${place + 1}`}
            source={{ uri: pictureUri(picture) }}
            resizeMode="cover"
            style={size}
          />
        ))}
        {!pictures && (
          <View style={[size, styles.drawing]}>
            <Glyph name="easel" size={width / 6} color={colors.blue} />
          </View>
        )}
      </ScrollView>
      {!!pictures?.length && (
        <View aria-hidden style={styles.dots}>
          {pictures.map((picture, place) => (
            <View key={picture} style={[styles.dot, place === shown && styles.current]} />
          ))}
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0, backgroundColor: colors.card },
  drawing: { alignItems: 'center', justifyContent: 'center', backgroundColor: '#e6f7ff' },
  dots: {
    position: 'absolute',
    bottom: 8,
    width: '100%',
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 6,
    pointerEvents: 'none',
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: 'rgba(255, 255, 255, 0.6)' },
  current: { backgroundColor: colors.blue },
})
