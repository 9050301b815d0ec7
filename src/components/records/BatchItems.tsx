import type { ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Icon } from '../Icon'
import { colors, sizes } from '../theme'

/** The framed blocks of a batch form, one per item, with "增加" below them. */
export const BatchItems = <T,>(props: {
  items: readonly T[]
  onAdd: () => void
  children: (item: T, index: number) => ReactNode
}) => (
  <>
    {props.items.map((item, index) => (
      <View key={index} style={styles.block}>
        {props.children(item, index)}
      </View>
    ))}
    <AddLink title="增加" onPress={props.onAdd} />
  </>
)

export const AddLink = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <Pressable accessibilityRole="button" onPress={onPress} style={styles.add}>
    <Icon name="plus" size={18} color={colors.blue} />
    <Text style={styles.addText}> {title}</Text>
  </Pressable>
)

const styles = StyleSheet.create({
  block: {
    margin: 10,
    marginBottom: 0,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: sizes.radius,
    overflow: 'hidden',
  },
  add: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', height: sizes.touch + 12 },
  addText: { fontSize: sizes.text, color: colors.blue },
})
