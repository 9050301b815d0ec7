import { useEffect, useId, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { showToast } from '../../services/toast'
import { FormScroll } from '../FormScroll'
import { PanelKey, sending, useFormFault } from '../faults'
import { Overlay } from '../Overlay'
import { boxed, colors, pressed, sizes } from '../theme'
import { useWork } from '../useWork'

interface Props {
  visible: boolean
  /** The backdrop and, unless `onConfirm` says otherwise, "确定". */
  onClose: () => void
  /** While the promise that it returns is open, further presses do nothing. */
  onConfirm?: () => unknown
  /** Shows "取消" at the left. */
  onCancel?: () => void
  title?: string
  /** What the button at the right says. */
  confirm?: string
  children: ReactNode
}

/** A panel at the bottom of the screen for filters, choices and short forms. */
export function Panel({
  visible,
  onClose,
  onConfirm = onClose,
  onCancel,
  title = '筛选',
  confirm: done = '确定',
  children,
}: Props) {
  const { busy, start } = useWork()
  const key = useId()
  const fault = useFormFault(key)
  useEffect(() => (busy ? sending.begin(key) : undefined), [busy, key])
  const confirm = () => {
    const reason = fault()
    return reason ? showToast(reason) : onConfirm()
  }
  return (
    <Overlay visible={visible} onClose={onClose} place="bottom">
      <View style={styles.head}>
        {onCancel ? (
          <Pressable role="button" onPress={onCancel} style={state => [styles.side, styles.left, pressed(state)]}>
            <Text {...boxed} style={styles.cancel}>
              取消
            </Text>
          </Pressable>
        ) : (
          <View style={styles.side} />
        )}
        <Text {...boxed} style={styles.title}>
          {title}
        </Text>
        <Pressable
          role="button"
          aria-busy={busy}
          onPress={() => void start(confirm)}
          style={state => [styles.side, pressed(state), busy && styles.busy]}
        >
          <Text {...boxed} style={styles.confirm}>
            {done}
          </Text>
        </Pressable>
      </View>
      <PanelKey value={key}>
        <FormScroll style={styles.body}>{children}</FormScroll>
      </PanelKey>
    </Overlay>
  )
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: sizes.hairline, borderColor: colors.line },
  side: {
    width: 72,
    height: 50,
    paddingRight: sizes.edge,
    justifyContent: 'center',
    alignItems: 'flex-end',
  },
  left: { paddingRight: 0, paddingLeft: sizes.edge, alignItems: 'flex-start' },
  busy: { opacity: 0.4 },
  cancel: { fontSize: sizes.large, color: colors.link },
  title: { flex: 1, textAlign: 'center', fontSize: sizes.large, fontWeight: '600', color: colors.text },
  confirm: { fontSize: sizes.large, color: colors.link, fontWeight: '600' },
  body: { flexGrow: 0, paddingBottom: sizes.gap },
})
