import type { ReactNode } from 'react'
import { KeyboardAvoidingView, Platform, ScrollView, StyleSheet } from 'react-native'
import { BottomBar } from '../Button'
import { HeaderButton, useHeader } from '../Header'

/** Rows that scroll, above buttons that stay: a record's detail or its form. */
export const Page = ({ buttons, children }: { buttons?: ReactNode; children: ReactNode }) => (
  <KeyboardAvoidingView style={styles.page} behavior={Platform.OS === 'ios' ? 'padding' : undefined}>
    <ScrollView contentContainerStyle={styles.rows} keyboardShouldPersistTaps="handled">
      {children}
    </ScrollView>
    {buttons && <BottomBar>{buttons}</BottomBar>}
  </KeyboardAvoidingView>
)

/** The "+" of a list's header and the pencil of a detail's. */
export const useAddButton = (onPress: () => void) =>
  useHeader({ right: <HeaderButton icon="plus" label="新增" onPress={onPress} /> })
export const useEditButton = (onPress: () => void) =>
  useHeader({ right: <HeaderButton icon="edit" label="编辑" onPress={onPress} /> })

const styles = StyleSheet.create({
  page: { flex: 1 },
  rows: { paddingBottom: 40 },
})
