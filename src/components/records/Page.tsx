import type { ReactNode } from 'react'
import { KeyboardAvoidingView, Platform, ScrollView, StyleSheet, Text } from 'react-native'
import type { Id } from '../../records/fields'
import { refresh, type RefreshEvent } from '../../services/events'
import { succeeded, type Answer } from '../../services/families'
import { goBack } from '../../services/navigation'
import { showToast } from '../../services/toast'
import { ask } from '../ask'
import { BottomBar, Button } from '../Button'
import { HeaderButton, useHeader } from '../Header'
import { colors, sizes } from '../theme'
import { useUploading } from '../uploads'

/** Rows that scroll, above buttons that stay: a record's detail or its form. */
export const Page = ({ buttons, children }: { buttons?: ReactNode; children: ReactNode }) => (
  <KeyboardAvoidingView style={styles.page} behavior={Platform.OS === 'ios' ? 'padding' : undefined}>
    <ScrollView contentContainerStyle={styles.rows} keyboardShouldPersistTaps="handled">
      {children}
    </ScrollView>
    {buttons && <BottomBar>{buttons}</BottomBar>}
  </KeyboardAvoidingView>
)

export const Heading = ({ children }: { children: ReactNode }) => <Text style={styles.heading}>{children}</Text>

interface SaveButtonProps {
  title?: string
  save: () => Promise<Answer | undefined>
  /** The list that shows the record. */
  refreshes: RefreshEvent
  /** Whether a toast confirms the save. */
  thanks?: boolean
  /** Where a successful save leads; without it, one screen back. */
  leave?: () => void
}

/** Saves, tells the list and leaves; after a failure the form stays as it is. */
export const SaveButton = ({ title = '确定', save, refreshes, thanks, leave = goBack }: SaveButtonProps) => (
  <Button
    title={title}
    disabled={useUploading()}
    onPress={async () => {
      if (!succeeded(await save())) return showToast('保存失败，请检查网络')
      if (thanks) showToast('保存成功！')
      refresh(refreshes)
      leave()
    }}
  />
)

interface DeleteButtonProps {
  /** Without an id there is nothing to delete, and no button. */
  id: Id | null | undefined
  remove: (key: { ID$eq: Id }) => Promise<Answer | undefined>
  refreshes: RefreshEvent
  /** The question; null deletes at once. */
  question?: { title: string; message: string; buttons?: [string, string] } | null
  failure?: string
}

const finalQuestion = { title: '温馨提示', message: '删除后不可恢复，是否删除？' }

export const DeleteButton = ({
  id,
  remove,
  refreshes,
  question = finalQuestion,
  failure = '删除失败！',
}: DeleteButtonProps) =>
  id ? (
    <Button
      title="删除"
      tone="danger"
      onPress={async () => {
        if (question && (await ask({ buttons: ['稍后再说', '确定'], ...question })) !== 1) return
        if (!succeeded(await remove({ ID$eq: id }))) return showToast(failure)
        refresh(refreshes)
        goBack()
      }}
    />
  ) : null

/** The "+" of a list's header and the pencil of a detail's. */
export const useAddButton = (onPress: () => void) =>
  useHeader({ right: <HeaderButton icon="plus" label="新增" onPress={onPress} /> })
export const useEditButton = (onPress: () => void) =>
  useHeader({ right: <HeaderButton icon="edit" label="编辑" onPress={onPress} /> })

const styles = StyleSheet.create({
  page: { flex: 1 },
  rows: { paddingBottom: 40 },
  heading: {
    paddingHorizontal: 16,
    paddingTop: 16,
    paddingBottom: 8,
    fontSize: sizes.small,
    color: colors.label,
  },
})
