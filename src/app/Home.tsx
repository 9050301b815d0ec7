import { useEffect, useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Icon } from '../components/Icon'
import { AboveBar, useInsets } from '../components/insets'
import { goOn } from '../components/saving/aftermath'
import { boxed, colors, sizes } from '../components/theme'
import { navigate, type Tab } from '../services/navigation'
import { Screen } from './Screen'
import { selectedTab } from './stack'
import { tabs } from './tabs'
import { preload } from '../components/useLater'

const names = Object.keys(tabs) as Tab[]

/** The tab bar. A tab's screen is made when the tab is first selected, and then kept. */
export function Home({ params, isShown }: { params?: { tab?: Tab }; isShown: boolean }) {
  const selected = selectedTab(params)
  const [opened, setOpened] = useState([selected])
  if (!opened.includes(selected)) setOpened([...opened, selected])
  useEffect(() => {
    const timer = setTimeout(() => names.forEach(name => preload(tabs[name].screen)), 1000)
    return () => clearTimeout(timer)
  }, [])
  useEffect(() => {
    const timer = setInterval(() => void goOn(), 10_000)
    return () => clearInterval(timer)
  }, [])
  return (
    <View style={styles.fill}>
      <AboveBar>
        {opened.map(name => (
          <View key={name} style={name === selected ? styles.fill : styles.hidden}>
            <Screen id={name} row={tabs[name]} isShown={isShown && name === selected} />
          </View>
        ))}
      </AboveBar>
      <TabBar selected={selected} />
    </View>
  )
}

function TabBar({ selected }: { selected: Tab }) {
  const { bottom, left, right } = useInsets()
  return (
    <View style={[styles.bar, { paddingBottom: bottom, paddingLeft: left, paddingRight: right }]}>
      <View role="tablist" style={styles.tabs}>
        {names.map(name => {
          const { label, icon, iconSize } = tabs[name]
          const isSelected = name === selected
          return (
            <Pressable
              key={name}
              role="tab"
              aria-selected={isSelected}
              onPress={() => navigate(name)}
              style={styles.tab}
            >
              <View style={styles.icon}>
                <Icon name={icon} size={iconSize} color={isSelected ? colors.blue : 'grey'} />
              </View>
              <Text {...boxed} style={[styles.label, isSelected && styles.selected]}>
                {label}
              </Text>
            </Pressable>
          )
        })}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  hidden: { display: 'none' },
  bar: {
    alignItems: 'center',
    backgroundColor: colors.card,
    borderTopWidth: sizes.hairline,
    borderColor: colors.line,
  },
  tabs: { flexDirection: 'row', width: '100%', maxWidth: sizes.column },
  tab: { flex: 1, height: 56, alignItems: 'center', justifyContent: 'flex-end', paddingBottom: 6 },
  icon: { height: 32, justifyContent: 'center' },
  label: { fontSize: sizes.tiny, lineHeight: 14, color: colors.label },
  selected: { color: colors.link },
})
