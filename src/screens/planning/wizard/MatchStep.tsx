import type { ReactNode } from 'react'
import { StyleSheet, Text } from 'react-native'
import { Page, type Loading } from '../../../components/kit'
import { colors, sizes } from '../../../components/theme'
import { Working } from '../Working'

interface MatchStepProps {
  from: Loading
  /** What came of the comparison, once it is made. */
  title: string | undefined
  buttons: ReactNode
  children: ReactNode
}

/** Says whether the lines have the time that a level needs, above the lines themselves. */
export const MatchStep = ({ from, title, buttons, children }: MatchStepProps) => (
  <Page buttons={buttons}>
    <Working {...from} />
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
  title: { padding: sizes.edge, paddingBottom: 4, textAlign: 'center', fontSize: sizes.large, color: colors.text },
})
