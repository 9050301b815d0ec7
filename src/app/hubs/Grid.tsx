import type { ReactNode } from 'react'
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native'
import { colors, pressed, sizes } from '../../components/theme'
import { navigate } from '../../services/navigation'
import type { Entry, Section } from './entries'
import { Glyph } from '../../components/Glyph'

/** A hub: what stands at its top, and under headings the entries that lead to the screens. */
export const Grid = ({ sections, children }: { sections: Section[]; children?: ReactNode }) => (
  <View style={styles.page}>
    {/* seen while the content is pulled down */}
    <View style={styles.band} />
    <ScrollView showsVerticalScrollIndicator={false}>
      {children}
      <View style={styles.content}>
        {sections.map(({ title, entries }) => (
          <View key={title} style={styles.section}>
            <Text role="heading" style={styles.heading}>
              {title}
            </Text>
            <View style={styles.entries}>
              {entries.map(entry => (
                <FeatureCell key={entry.title} {...entry} />
              ))}
            </View>
          </View>
        ))}
      </View>
    </ScrollView>
  </View>
)

const FeatureCell = ({ title, route, ...picture }: Entry) => (
  <Pressable role="button" onPress={() => navigate(route)} style={state => [styles.cell, pressed(state)]}>
    <Picture {...picture} />
    <Text style={styles.title}>{title}</Text>
  </Pressable>
)

const Picture = ({ glyph, mark, badge }: Pick<Entry, 'glyph' | 'mark' | 'badge'>) => (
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
)

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.card },
  band: { position: 'absolute', top: 0, left: 0, right: 0, height: '33%', backgroundColor: colors.blue },
  content: { backgroundColor: colors.card, paddingBottom: 40 },
  // hands do not grow with the screen
  section: { width: '100%', maxWidth: 640, alignSelf: 'center' },
  heading: { paddingLeft: 16, paddingTop: 24, fontSize: sizes.text, fontWeight: 'bold', color: colors.text },
  entries: { flexDirection: 'row', flexWrap: 'wrap' },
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
