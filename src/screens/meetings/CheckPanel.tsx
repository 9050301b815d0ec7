import { useRef, type ReactNode } from 'react'
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native'
import { Overlay } from '../../components/Overlay'
import { colors, sizes } from '../../components/theme'

interface CheckPanelProps {
  head: ReactNode
  /** Rows to tick. */
  children: ReactNode
  button: ReactNode
  /** The share of the rows that is scrolled over at first. */
  skip?: number
  onClose: () => void
}

/** Rows to tick between what they are about and the button that ends it. Shown as long as it is there. */
export const CheckPanel = ({ head, children, button, skip = 0, onClose }: CheckPanelProps) => {
  const scroller = useRef<ScrollViewInstance>(null)
  const start = (height: number) => scroller.current?.scrollTo({ y: skip * height, animated: false })
  return (
    <Overlay visible onClose={onClose}>
      <View style={styles.head}>{head}</View>
      <ScrollView ref={scroller} onContentSizeChange={(_, height) => start(height)} style={styles.rows}>
        {children}
      </ScrollView>
      <View style={styles.button}>{button}</View>
    </Overlay>
  )
}

const styles = StyleSheet.create({
  head: { padding: sizes.edge, gap: 4, borderBottomWidth: sizes.hairline, borderColor: colors.line },
  rows: { flexGrow: 0, flexShrink: 1 },
  button: { padding: 8, paddingHorizontal: sizes.edge, borderTopWidth: sizes.hairline, borderColor: colors.line },
})
