/*
 * Shows the care plans of a single day and lets the user move to the day before or after. The
 * chosen day is kept as text that serves as heading and as query of the list, so setting it is
 * enough to bring up other plans. Pressing a card hands the whole plan record on to its detail
 * screen, and the header button leads to the care items.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { HeaderButton, useHeader } from '../../components/Header'
import { IconButton } from '../../components/IconButton'
import { Cell, RecordCard, WholeList } from '../../components/kit'
import { boxed, colors, sizes } from '../../components/theme'
import { useNow } from '../../components/useNow'
import { formatDate, getFrontDay, getNextDay, toDate } from '../../services/dates'
import { navigate } from '../../services/navigation'

/** What is to be looked after on one day. */
export function EquipmentCare() {
  // The state takes this as its first value only. If the date changes while the screen stays
  // mounted, `day` keeps the old date, and the heading then shows that date instead of 今日.
  const today = formatDate(new Date(useNow()))
  const [day, setDay] = useState(today)
  // Goes from text to milliseconds and back to text. The result must have the format of
  // `formatDate`, or stepping away and back would no longer match `today`.
  const turn = (neighbour: (milliseconds: number) => string) => setDay(neighbour(toDate(day).getTime()))
  useHeader({ right: <HeaderButton icon="menu" label="保养清单" onPress={() => navigate('ECList')} /> })
  return (
    <View style={styles.screen}>
      <View style={styles.head}>
        <IconButton icon="chevron-left" label="前一天" onPress={() => turn(getFrontDay)} />
        <Text {...boxed} role="heading" style={styles.day}>
          {day === today ? '今日' : day}
        </Text>
        <IconButton icon="chevron-right" label="后一天" onPress={() => turn(getNextDay)} />
      </View>
      <WholeList of="ecPlan" query={{ EC_DAY: day }} reloadOn="refreshEcPlan" empty="暂无">
        {plan => (
          <RecordCard
            color={Number(plan.status) === 1 ? colors.card : 'pink'}
            onPress={() => navigate('EcPlanDetail', plan)}
          >
            <Cell label="区域">
              {plan.lineName} - {plan.opStation}
            </Cell>
            <Cell label="设备">{plan.equipmentName}</Cell>
            <Cell label="实施">{plan.owner}</Cell>
            <Cell label="时段">
              {plan.ecStart} - {plan.ecEnd}
            </Cell>
          </RecordCard>
        )}
      </WholeList>
    </View>
  )
}

/**
 * The minimum width of `day` keeps the arrows in place when the short 今日 gives way to a date.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  head: {
    flexDirection: 'row',
    justifyContent: 'center',
    alignItems: 'center',
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  day: { minWidth: 140, textAlign: 'center', fontSize: sizes.large, fontWeight: '600', color: colors.text },
})
