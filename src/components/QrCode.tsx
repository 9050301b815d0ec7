import { useMemo } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import { Path, Svg } from '../platform/svg'
import { encode } from 'uqr'
import { pictureUri } from '../services/pictures'

interface QrCodeProps {
  text: string
  size: number
  color?: string
  /** The reference of a picture that covers the centre. */
  picture?: string | null
}

export function QrCode({ text, size, color = '#000', picture }: QrCodeProps) {
  const uri = pictureUri(picture)
  const { cells, path } = useMemo(() => {
    // a higher level still reads with its centre covered
    const { size: cells, data } = encode(text, { ecc: uri ? 'Q' : 'M', border: 2 })
    const path = data.flatMap((row, y) => row.map((on, x) => (on ? `M${x} ${y}h1v1h-1z` : ''))).join('')
    return { cells, path }
  }, [text, uri])
  return (
    <View role="img" aria-label="二维码" style={[styles.code, { width: size, height: size }]}>
      <Svg width={size} height={size} viewBox={`0 0 ${cells} ${cells}`}>
        <Path d={path} fill={color} />
      </Svg>
      {uri && <Image source={{ uri }} style={[styles.picture, { width: size * 0.24, height: size * 0.24 }]} />}
    </View>
  )
}

const styles = StyleSheet.create({
  code: { backgroundColor: '#fff', alignItems: 'center', justifyContent: 'center' },
  picture: { position: 'absolute', borderWidth: 2, borderColor: '#fff', borderRadius: 4, backgroundColor: '#fff' },
})
