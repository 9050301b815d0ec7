import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { BottomBar } from '../Button'
import { FormScroll } from '../FormScroll'
import { HeaderButton, useHeader } from '../Header'
import { useInsets } from '../insets'
import { column } from '../theme'
import { usePull } from './usePull'

interface PageProps {
  buttons?: ReactNode
  /** Runs when the page is pulled down. */
  onRefresh?: () => unknown
  children: ReactNode
}

/** Rows that scroll, above buttons that stay: a record's detail or its form. */
export function Page({ buttons, onRefresh, children }: PageProps) {
  const { bottom } = useInsets()
  return (
    <View style={styles.page}>
      <FormScroll
        refreshControl={usePull(onRefresh)}
        contentContainerStyle={[column, { paddingBottom: buttons ? 40 : bottom + 40 }]}
      >
        {children}
      </FormScroll>
      {buttons && <BottomBar>{buttons}</BottomBar>}
    </View>
  )
}

/** The "+" of a list's header and the pencil of a detail's. */
export const useAddButton = (onPress: () => void) =>
  useHeader({ right: <HeaderButton icon="plus" label="新增" onPress={onPress} /> })
export const useEditButton = (onPress: () => void) =>
  useHeader({ right: <HeaderButton icon="edit" label="编辑" onPress={onPress} /> })

const styles = StyleSheet.create({ page: { flex: 1 } })
