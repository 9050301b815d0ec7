import { Fragment, useEffect, useMemo, useRef, useState, type ReactNode } from 'react'
import {
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type ScrollViewInstance,
} from 'react-native'
import type { IconName } from './Icon'
import { IconTabBar } from './IconTabBar'
import { AboveBar } from './insets'
import { ScreenIsShown, useIsShown } from './screenContext'
import { colors, pressed, sizes } from './theme'

interface TabPage {
  key: string
  title: string
  icon?: IconName
  render: () => ReactNode
}

interface TabViewProps {
  pages: readonly TabPage[]
  /** The index of the page shown first. */
  start?: number
  /** Pages change by their tabs alone: for pages that move sideways themselves. */
  locked?: boolean
}

/**
 * Pages side by side, changed by a swipe or by their tabs: a strip above them or, when they have icons,
 * a bar below. A page is made when it is first shown and stays.
 */
export function TabView({ pages, start = 0, locked = false }: TabViewProps) {
  const scroller = useRef<ScrollViewInstance>(null)
  // Hidden below another screen the view has no width, and in browsers tells that it stands at its start
  const [width, setWidth] = useState(useWindowDimensions().width)
  const [position, setPosition] = useState(start)
  const [seen, setSeen] = useState<readonly number[]>([start])
  const active = Math.min(Math.round(position), pages.length - 1)
  const isShown = useIsShown()

  const show = (next: number) => {
    setPosition(next)
    setSeen(old => {
      const shown = [Math.floor(next), Math.ceil(next)].filter(index => !old.includes(index))
      return shown.length > 0 ? [...old, ...shown] : old
    })
  }
  const goToPage = (index: number) => {
    show(index)
    scroller.current?.scrollTo({ x: index * width, animated: false })
  }

  // a turned phone or another window size must not leave the view between two pages
  const current = useRef(active)
  useEffect(() => {
    current.current = active
  }, [active])
  useEffect(() => {
    if (current.current > 0) scroller.current?.scrollTo({ x: current.current * width, animated: false })
  }, [width])

  // a swipe draws the tabs many times, the pages not once
  const content = useMemo(() => pages.map((page, index) => seen.includes(index) && page.render()), [pages, seen])
  const icons = pages.flatMap(({ icon, title }) => (icon ? [{ icon, text: title }] : []))
  const Place = icons.length > 0 ? AboveBar : Fragment
  return (
    <View style={styles.fill}>
      {icons.length === 0 && <TextTabs pages={pages} active={active} goToPage={goToPage} />}
      <View style={styles.fill} onLayout={event => setWidth(old => event.nativeEvent.layout.width || old)}>
        <ScrollView
          ref={scroller}
          horizontal
          pagingEnabled
          scrollEnabled={!locked}
          showsHorizontalScrollIndicator={false}
          contentOffset={{ x: start * width, y: 0 }}
          scrollEventThrottle={16}
          onScroll={({ nativeEvent: { contentOffset, layoutMeasurement } }) => {
            // as in `Swiper`; and phones stop a hair beside a page, which must not make its neighbour
            if (Math.abs(layoutMeasurement.width - width) < 1) show(Math.round((contentOffset.x / width) * 100) / 100)
          }}
        >
          {pages.map(({ key, title }, index) => (
            <View
              key={key}
              role="tabpanel"
              aria-label={title}
              aria-hidden={index !== active}
              style={{ width, height: '100%' }}
            >
              <ScreenIsShown value={isShown && index === active}>
                <Place>{content[index]}</Place>
              </ScreenIsShown>
            </View>
          ))}
        </ScrollView>
      </View>
      {icons.length > 0 && <IconTabBar tabs={icons} activeTab={active} goToPage={goToPage} scrollValue={position} />}
    </View>
  )
}

interface TextTabsProps {
  pages: readonly TabPage[]
  active: number
  goToPage: (index: number) => void
}

function TextTabs({ pages, active, goToPage }: TextTabsProps) {
  return (
    <ScrollView
      role="tablist"
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.row}
    >
      {pages.map(({ key, title }, index) => (
        <Pressable
          key={key}
          role="tab"
          aria-selected={index === active}
          onPress={() => goToPage(index)}
          style={state => [styles.tab, pressed(state)]}
        >
          <View style={[styles.mark, index === active && styles.activeMark]}>
            <Text style={[styles.title, index === active && styles.activeTitle]}>{title}</Text>
          </View>
        </Pressable>
      ))}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  strip: { flexGrow: 0, backgroundColor: colors.card, borderBottomWidth: sizes.hairline, borderColor: colors.line },
  row: { flexGrow: 1, justifyContent: 'center' },
  tab: {
    flexGrow: 1,
    maxWidth: 240,
    minHeight: sizes.touch,
    paddingHorizontal: 16,
    alignItems: 'center',
  },
  /** As wide as the title. */
  mark: { flex: 1, justifyContent: 'center', borderBottomWidth: 2, borderColor: 'transparent' },
  activeMark: { borderColor: colors.blue },
  title: { fontSize: sizes.text, color: colors.label },
  activeTitle: { color: colors.link, fontWeight: '600' },
})
