import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { HeaderButton, useHeader } from '../../components/Header'
import { Glyph } from '../../components/Glyph'
import { Choices, DateRow, Heading, named, PagedList, Section, TextRow, useFilter } from '../../components/kit'
import { TabView } from '../../components/TabView'
import { colors, sizes } from '../../components/theme'
import { useSlice } from '../../models'
import { andonStatuses, solvedAndonStatuses, type AndonRecord } from '../../records/andon'
import { numberOf, sameId } from '../../records/fields'
import { endOfDay, formatDateTime, isoTime } from '../../services/dates'
import { navigate } from '../../services/navigation'
import { CallRow, CallStatus, newestFirst, StopMinutes, useMinutesSince } from './calls'

const pages = [
  { key: 'ongoing', title: '正在进行', render: () => <Ongoing /> },
  { key: 'solved', title: '近日解决', render: () => <Solved /> },
  { key: 'history', title: '历史记录', render: () => <History /> },
]

/** All calls of the plant, for everybody. */
export function Andon() {
  useHeader({
    title: '按灯',
    right: <HeaderButton icon="user" label="我的按灯" onPress={() => navigate('AndonM')} />,
  })
  return <TabView pages={pages} />
}

const Ongoing = () => (
  <PagedList
    of="andonG"
    rowHeight={120}
    headHeight={100}
    query={{ STATUS$le: 2, ...newestFirst }}
    reloadOn="refreshAndonM"
    reloadOnReturn
    empty="暂无按灯"
  >
    {call => <OngoingCall call={call} />}
  </PagedList>
)

function OngoingCall({ call }: { call: AndonRecord }) {
  const { userId } = useSlice('login')
  const isMine = sameId(userId, call.responderId)
  return (
    <CallRow
      call={call}
      siren={styles.pink}
      corner={isMine && <Glyph name="hammer" size={18} color={colors.blue} />}
      onPress={() => navigate(isMine ? 'AndonDeal' : 'AndonDetail', call)}
    >
      <StopMinutes minutes={useMinutesSince(call.startTime)} />
      <CallStatus call={call} labels={andonStatuses} />
    </CallRow>
  )
}

/** To a tenth of a minute; nothing as long as the caller has not closed the call. */
const stopOf = ({ durance }: AndonRecord) => {
  const minutes = numberOf(durance)
  return minutes && Math.round(minutes * 10) / 10
}

const aWeekAgo = () => {
  const date = new Date()
  date.setDate(date.getDate() - 7)
  return isoTime(date)
}

const Solved = () => (
  <PagedList
    of="andonF"
    rowHeight={100}
    query={() => ({ STATUS$gt: 2, GMT_MODIFIED$gt: aWeekAgo(), ...newestFirst })}
    reloadOn="refreshAndonM"
    reloadOnReturn
    empty="暂无按灯"
  >
    {call => (
      <CallRow call={call} siren={styles.cyan} onPress={() => navigate('AndonDetail', call)}>
        <StopMinutes minutes={stopOf(call)} />
        <CallStatus call={call} labels={solvedAndonStatuses} />
      </CallRow>
    )}
  </PagedList>
)

function History() {
  const filter = useFilter('andonH', {
    STATUS$gt: 2,
    BREAKDOWN_CATEGORY$eq: null,
    DURANCE$le: null,
    DURANCE$ge: null,
    START_TIME$ge: null,
    START_TIME$le: null,
    LINE_NAME$eq: null,
  })
  return (
    <PagedList
      of="andonH"
      rowHeight={100}
      query={newestFirst}
      reloadOnReturn
      empty="暂无按灯"
      filter={filter}
      onSearch={filter.clear}
      found={count => `检索结果${count}例`}
      filterRows={
        <>
          <Section title="按灯类别">
            <Choices of="andonCat" choices={named('andonCatName')} {...filter.choice('BREAKDOWN_CATEGORY$eq')} />
          </Section>
          <Heading>停机时长</Heading>
          <TextRow label="停机时长最小值（分钟）" numeric {...filter.text('DURANCE$ge')} />
          <TextRow label="停机时长最大值（分钟）" numeric {...filter.text('DURANCE$le')} />
          <Heading>日期范围</Heading>
          <DateRow
            label="最早触发日期： "
            value={filter.values.START_TIME$ge}
            onChange={day => filter.set({ START_TIME$ge: day })}
          />
          <DateRow
            label="最晚触发日期："
            value={filter.values.START_TIME$le}
            onChange={day => filter.set({ START_TIME$le: endOfDay(day) })}
          />
          <Section title="故障产线">
            <Choices
              of="org"
              query={{ ORG_TYPE$eq: 6 }}
              choices={named('orgName')}
              {...filter.choice('LINE_NAME$eq')}
            />
          </Section>
          <View style={styles.reset}>
            <Button title="重置" tone="plain" onPress={filter.clear} />
          </View>
        </>
      }
    >
      {call => (
        <CallRow
          call={call}
          siren={styles.square}
          corner={stopOf(call) !== undefined && <Text style={styles.minutes}>{stopOf(call)} 分钟</Text>}
          onPress={() => navigate('AndonDetail', call)}
        >
          <Text style={styles.time}>{formatDateTime(call.startTime)}</Text>
        </CallRow>
      )}
    </PagedList>
  )
}

const cyan = '#13c2c2'

const styles = StyleSheet.create({
  pink: { backgroundColor: '#ff85c0' },
  cyan: { backgroundColor: cyan },
  square: { backgroundColor: cyan, borderRadius: sizes.smallRadius },
  reset: { padding: sizes.edge },
  minutes: {
    fontSize: sizes.small,
    lineHeight: 20,
    fontWeight: '600',
    color: colors.text,
    fontVariant: ['tabular-nums'],
  },
  time: { fontSize: sizes.tiny, lineHeight: 18, color: colors.faint, fontVariant: ['tabular-nums'] },
})
