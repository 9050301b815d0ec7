import { Children, useEffect, useRef, useState, type ReactNode } from 'react'
import { ScrollView, StyleSheet, Text, useWindowDimensions, View, type ScrollViewInstance } from 'react-native'
import { IconButton } from './IconButton'
import { colors, sizes } from './theme'

interface SwiperProps {
  title: string
  /** Stands at the right of the title. */
  action?: ReactNode
  children: ReactNode
}

/**
 * Cards side by side, one in view. Arrows turn them too: a chart in a card takes the swipes for itself.
 * A card is made when it comes near, and stays.
 */
export function Swiper({ title, action, children }: SwiperProps) {
  const scroller = useRef<ScrollViewInstance>(null)
  // Never 0, not even below another screen: of cards that have lain on each other Safari would show the last
  const [width, setWidth] = useState(useWindowDimensions().width)
  const [index, setIndex] = useState(0)
  const cards = Children.toArray(children)
  const shown = Math.min(index, cards.length - 1)
  const [made, setMade] = useState<readonly number[]>([])
  const near = [shown - 1, shown, shown + 1].filter(place => !made.includes(place))
  if (near.length > 0) setMade([...made, ...near])

  // a turned phone must not leave the view between two cards
  const current = useRef(shown)
  useEffect(() => {
    current.current = shown
  }, [shown])
  useEffect(() => {
    if (current.current > 0) scroller.current?.scrollTo({ x: current.current * width, animated: false })
  }, [width])

  const turn = (by: number) => {
    const next = (shown + by + cards.length) % cards.length
    scroller.current?.scrollTo({ x: next * width, animated: true })
  }
  return (
    <View>
      <View style={styles.head}>
        <Text style={styles.title}>{title}</Text>
        {cards.length > 1 && (
          <>
            <IconButton icon="chevron-left" label={`上一张${title}`} size={20} onPress={() => turn(-1)} />
            <Text style={styles.count}>
              {shown + 1}/{cards.length}
            </Text>
            <IconButton icon="chevron-right" label={`下一张${title}`} size={20} onPress={() => turn(1)} />
          </>
        )}
        {action}
      </View>
      <ScrollView
        ref={scroller}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={32}
        onLayout={event => setWidth(old => event.nativeEvent.layout.width || old)}
        onScroll={({ nativeEvent: { contentOffset, layoutMeasurement } }) => {
          // a phone that is being turned tells a position among cards of another width
          if (Math.abs(layoutMeasurement.width - width) < 1) setIndex(Math.round(contentOffset.x / width))
        }}
      >
        {cards.map((card, place) => (
          <View key={place} aria-hidden={place !== shown} style={{ width }}>
            {made.includes(place) && card}
          </View>
        ))}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: sizes.touch,
    paddingLeft: sizes.edge,
    paddingRight: 3,
  },
  title: { flex: 1, fontSize: sizes.text, fontWeight: '600', color: colors.text },
  count: { minWidth: 28, textAlign: 'center', fontSize: sizes.small, color: colors.faint },
})
