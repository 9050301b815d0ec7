import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, Text, View } from 'react-native'
import { FeatureCell } from '../../components/FeatureCell'
import { colors, sizes } from '../../components/theme'
import { navigate } from '../../services/navigation'
import type { Section } from './entries'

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
              {entries.map(({ route, ...feature }) => (
                <FeatureCell key={feature.title} {...feature} onPress={() => navigate(route)} />
              ))}
            </View>
          </View>
        ))}
      </View>
    </ScrollView>
  </View>
)

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.card },
  band: { position: 'absolute', top: 0, left: 0, right: 0, height: '33%', backgroundColor: colors.blue },
  content: { backgroundColor: colors.card, paddingBottom: 60 },
  // hands do not grow with the screen
  section: { width: '100%', maxWidth: 640, alignSelf: 'center' },
  heading: { paddingLeft: 10, paddingTop: 30, fontSize: sizes.text, fontWeight: 'bold', color: colors.text },
  entries: { flexDirection: 'row', flexWrap: 'wrap' },
})
