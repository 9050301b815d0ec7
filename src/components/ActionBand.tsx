import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Glyph } from './Glyph'
import type { GlyphName } from './glyphs'
import { boxed, colors, pressed, sizes } from './theme'

interface Action {
  glyph: GlyphName
  label: string
  onPress: () => unknown
}

/** What people open a screen for, as large buttons on the blue of the header: in it, or right below it. */
export const ActionBand = ({ actions }: { actions: readonly Action[] }) => (
  <View style={styles.band}>
    <View style={[styles.actions, actions.length < 3 && styles.few]}>
      {actions.map(({ glyph, label, onPress }) => (
        <Pressable
          key={label}
          role="button"
          onPress={() => void onPress()}
          style={state => [styles.action, pressed(state)]}
        >
          <Glyph name={glyph} size={34} color="#fff" />
          <Text {...boxed} style={styles.label}>
            {label}
          </Text>
        </Pressable>
      ))}
    </View>
  </View>
)

const styles = StyleSheet.create({
  band: { width: '100%', backgroundColor: colors.blue },
  actions: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    paddingHorizontal: 18,
  },
  few: { justifyContent: 'space-evenly' },
  action: { minWidth: 62, flexShrink: 1, paddingVertical: 12, alignItems: 'center', gap: 8 },
  label: { color: '#fff', fontSize: sizes.text, textAlign: 'center' },
})
