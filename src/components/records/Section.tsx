import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { colors, sizes } from '../theme'
import { Heading } from './Page'

/** A part of a page under its heading, with whatever does not fit into a row. */
export const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <>
    <Heading>{title}</Heading>
    <View style={styles.content}>{children}</View>
  </>
)

const styles = StyleSheet.create({
  content: { paddingHorizontal: 16, paddingVertical: 8, gap: sizes.gap, backgroundColor: colors.card },
})
