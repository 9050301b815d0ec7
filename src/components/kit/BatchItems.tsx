import { useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Icon } from '../Icon'
import { boxed, card, colors, pressed, sizes } from '../theme'
import { Panel } from './Panel'
import { Section } from './Section'

/** The framed blocks of a batch form, one per item, with "增加" below them. */
export const BatchItems = <T,>(props: {
  items: readonly T[]
  onAdd: () => void
  addTitle?: string
  children: (item: T, index: number) => ReactNode
}) => (
  <>
    {props.items.map((item, index) => (
      <View key={index} style={styles.block}>
        {props.children(item, index)}
      </View>
    ))}
    <AddLink title={props.addTitle ?? '增加'} onPress={props.onAdd} />
  </>
)

export const AddLink = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={state => [styles.add, pressed(state)]}>
    <Icon name="plus" size={18} color={colors.link} />
    <Text {...boxed} style={styles.addText}>
      {' '}
      {title}
    </Text>
  </Pressable>
)

interface AddFromProps {
  title: string
  heading: string
  /** What one adds from; it may close the panel. */
  children: (close: () => void) => ReactNode
}

/** Adds what is chosen in a panel. */
export const AddFrom = ({ title, heading, children }: AddFromProps) => {
  const [open, setOpen] = useState(false)
  const close = () => setOpen(false)
  return (
    <>
      <AddLink title={title} onPress={() => setOpen(true)} />
      <Panel visible={open} onClose={close}>
        <Section title={heading}>{children(close)}</Section>
      </Panel>
    </>
  )
}

const styles = StyleSheet.create({
  block: {
    ...card,
    padding: 0,
    borderWidth: 1,
    borderColor: colors.line,
    overflow: 'hidden',
  },
  add: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', height: sizes.touch + 12 },
  addText: { fontSize: sizes.text, color: colors.link },
})
