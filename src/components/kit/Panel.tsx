import type { ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { FormScroll } from '../FormScroll'
import { Overlay } from '../Overlay'
import { boxed, colors, pressed, sizes } from '../theme'

interface Props {
  visible: boolean
  /** The backdrop and, unless `onConfirm` says otherwise, "确定". */
  onClose: () => void
  onConfirm?: () => void
  title?: string
  children: ReactNode
}

/** A panel at the bottom of the screen for filters and choices. */
export const Panel = ({ visible, onClose, onConfirm = onClose, title = '筛选', children }: Props) => (
  <Overlay visible={visible} onClose={onClose} place="bottom">
    <View style={styles.head}>
      <View style={styles.side} />
      <Text {...boxed} style={styles.title}>
        {title}
      </Text>
      <Pressable role="button" onPress={onConfirm} style={state => [styles.side, pressed(state)]}>
        <Text {...boxed} style={styles.confirm}>
          确定
        </Text>
      </Pressable>
    </View>
    <FormScroll style={styles.body}>{children}</FormScroll>
  </Overlay>
)

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: sizes.hairline, borderColor: colors.line },
  side: {
    width: 72,
    height: 50,
    paddingRight: sizes.edge,
    justifyContent: 'center',
    alignItems: 'flex-end',
  },
  title: { flex: 1, textAlign: 'center', fontSize: sizes.large, fontWeight: '600', color: colors.text },
  confirm: { fontSize: sizes.large, color: colors.link, fontWeight: '600' },
  body: { flexGrow: 0, paddingBottom: sizes.gap },
})
