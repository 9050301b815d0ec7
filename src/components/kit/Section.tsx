import type { ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { colors, sizes } from '../theme'

export const Heading = ({ children }: { children: ReactNode }) => (
  <Text role="heading" style={styles.heading}>
    {children}
  </Text>
)

/** A part of a page under its heading, with whatever does not fit into a row. */
export const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <>
    <Heading>{title}</Heading>
    <View style={styles.content}>{children}</View>
  </>
)

const styles = StyleSheet.create({
  heading: {
    paddingHorizontal: sizes.edge,
    paddingTop: 16,
    paddingBottom: 8,
    fontSize: sizes.small,
    color: colors.label,
  },
  content: { paddingHorizontal: sizes.edge, paddingVertical: 8, gap: sizes.gap, backgroundColor: colors.card },
})
