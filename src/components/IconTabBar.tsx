import { Pressable, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native'
import { Icon, type IconName } from './Icon'
import { useInsets } from './insets'
import { boxed, colors, sizes } from './theme'

interface IconTabBarProps {
  tabs: readonly { icon: IconName; text: string }[]
  activeTab: number
  goToPage: (index: number) => void
  /** The index of the page shown, with a fraction while a finger moves it. */
  scrollValue: number
  style?: StyleProp<ViewStyle>
}

/** The icon of the page that is swiped away fades from blue to grey. */
export const tabColor = (position: number, index: number) => {
  const way = position - index
  const p = way >= 0 && way <= 1 ? way : 1
  return `rgb(${24 + 180 * p}, ${144 + 60 * p}, ${255 - 51 * p})`
}

export function IconTabBar({ tabs, activeTab, goToPage, scrollValue, style }: IconTabBarProps) {
  const { bottom } = useInsets()
  return (
    <View role="tablist" style={[styles.bar, { paddingBottom: bottom }, style]}>
      {tabs.map((tab, index) => (
        <Pressable
          key={tab.icon}
          role="tab"
          aria-selected={index === activeTab}
          onPress={() => goToPage(index)}
          style={styles.tab}
        >
          <Icon name={tab.icon} size={25} color={tabColor(scrollValue, index)} />
          <Text {...boxed} style={[styles.text, { color: tabColor(activeTab, index) }]}>
            {tab.text}
          </Text>
        </Pressable>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', backgroundColor: colors.card, borderTopWidth: 1, borderColor: 'rgba(0, 0, 0, 0.05)' },
  tab: { flex: 1, height: 55, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: sizes.tiny, lineHeight: 18 },
})
