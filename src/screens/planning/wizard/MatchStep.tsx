import type { ReactNode } from 'react'
import { ActivityIndicator, StyleSheet, Text } from 'react-native'
import { Missing, Page } from '../../../components/kit'
import { colors, sizes } from '../../../components/theme'
import type { useLoad } from './useLoad'

interface MatchStepProps {
  from: Omit<ReturnType<typeof useLoad>, 'value'>
  /** What came of the comparison, once it is made. */
  title: string | undefined
  buttons: ReactNode
  children: ReactNode
}

/** Says whether the lines have the time that a level needs, above the lines themselves. */
export const MatchStep = ({ from, title, buttons, children }: MatchStepProps) => (
  <Page buttons={buttons}>
    <Missing {...from} />
    {!title && !from.failed && <ActivityIndicator style={styles.wait} color={colors.faint} />}
    {title && (
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
    )}
    {children}
  </Page>
)

export const mismatch = '匹配失败，请返回调整参数'

const styles = StyleSheet.create({
  wait: { padding: 24 },
  title: { padding: sizes.edge, paddingBottom: 4, textAlign: 'center', fontSize: sizes.large, color: colors.text },
})
