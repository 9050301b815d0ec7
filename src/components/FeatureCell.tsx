import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Glyph } from './Glyph'
import type { GlyphName } from './glyphs'
import { colors, pressed, sizes } from './theme'
import { useWork } from './useWork'

export interface Feature {
  title: string
  glyph: GlyphName
  /** Laid over the corner of the glyph: another glyph or a few letters. */
  mark?: GlyphName
  badge?: string
}

/** Four of them fill a row. */
export const FeatureCell = ({ title, glyph, mark, badge, onPress }: Feature & { onPress: () => unknown }) => {
  const { start } = useWork()
  return (
    <Pressable role="button" onPress={() => void start(onPress)} style={state => [styles.cell, pressed(state)]}>
      <View aria-hidden style={styles.picture}>
        <View style={mark && styles.behind}>
          <Glyph name={glyph} size={30} color={colors.blue} />
        </View>
        {mark && (
          <View style={[styles.corner, styles.mark]}>
            <Glyph name={mark} size={17} color={colors.card} strokeWidth={2} />
          </View>
        )}
        {badge && (
          <View style={[styles.corner, styles.badge]}>
            <Text allowFontScaling={false} style={styles.letters}>
              {badge}
            </Text>
          </View>
        )}
      </View>
      <Text style={styles.title}>{title}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  cell: { width: '25%', alignItems: 'center', paddingTop: 16, paddingBottom: 4, gap: 8 },
  picture: { width: 48, height: 40, alignItems: 'center', justifyContent: 'flex-end' },
  behind: { opacity: 0.45 },
  corner: {
    position: 'absolute',
    top: 0,
    left: 26,
    borderWidth: 2,
    borderColor: colors.card,
    backgroundColor: colors.blue,
    alignItems: 'center',
    justifyContent: 'center',
  },
  mark: { width: 28, height: 28, borderRadius: 14, top: -4 },
  badge: { minWidth: 22, height: 20, paddingHorizontal: 4, borderRadius: 10 },
  letters: { color: colors.card, fontSize: 10, lineHeight: 14, fontWeight: 'bold' },
  title: { fontSize: sizes.small, color: colors.label, textAlign: 'center' },
})
