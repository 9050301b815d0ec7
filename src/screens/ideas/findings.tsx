import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { ListHead } from '../../components/cards/ListHead'
import { Icon } from '../../components/Icon'
import { Choices, Page, PagedList, readMe, SaveButton, Section, TextRow, useForm, useRows } from '../../components/kit'
import { PictureStrip } from '../../components/PictureStrip'
import { card, colors, sizes } from '../../components/theme'
import { randomColor } from '../../components/UiKit'
import { useSlice } from '../../models'
import { labelOf } from '../../records/fields'
import { findingStatuses, type Finding } from '../../records/kaizen'
import { formatDateMinute } from '../../services/dates'
import { navigate } from '../../services/navigation'
import { putDiscovery, queryDiscoveryKpi } from '../../services/operations/kaizen'
import { writePictures } from '../../services/pictures'

const segments = [
  { label: '全部', value: {} },
  { label: '已采纳', value: { STATUS$eq: 1 } },
  { label: '未采纳', value: { STATUS$eq: 2 } },
]

export function MyFinding() {
  const { userId } = useSlice('login')
  const [segment, setSegment] = useState<object>(segments[0].value)
  const kpi = useRows(queryDiscoveryKpi)
  const figures = kpi.rows.at(0)
  return (
    <View style={styles.screen}>
      <ListHead
        figures={[
          ['待批复', figures?.discoveryOngoing || 0],
          ['已采纳', figures?.discoveryFinished || 0],
          ['年度目标', figures?.discoveryTarget || 0],
        ]}
        from={kpi}
        title="发现列表"
        segments={segments}
        value={segment}
        onChange={setSegment}
      />
      <View style={styles.add}>
        <Button title="+ 新发现" onPress={() => navigate('NewFinding')} />
      </View>
      <PagedList
        of="discovery"
        rowHeight={100}
        headHeight={300}
        query={{ PROPOSER_ID$eq: userId, ...segment }}
        reloadOn="refreshFinding"
        summary={kpi}
        empty="暂无发现"
      >
        {finding => <FindingCard finding={finding} />}
      </PagedList>
    </View>
  )
}

function FindingCard({ finding }: { finding: Finding }) {
  const [iconColor] = useState(randomColor)
  return (
    <View style={[card, styles.card]}>
      <Icon name="light-bulb" size={40} color={iconColor} />
      <View style={styles.texts}>
        <Text style={styles.title}>{finding.title}</Text>
        <Text numberOfLines={2} style={styles.why}>
          {finding.opportunityDiscription}
        </Text>
        <View style={styles.line}>
          <Text style={styles.time}>{`提交时间  ${formatDateMinute(finding.submitDate) ?? ''}`}</Text>
          <Text style={styles.time}>{`受理时间  ${formatDateMinute(finding.auditDate) ?? '暂未受理'}`}</Text>
        </View>
        <View style={styles.line}>
          <Text style={styles.time}>
            {'状态     '}
            <Text style={styles.status}>{labelOf(findingStatuses, finding.status)}</Text>
          </Text>
          {!!finding.rejectAdvice && <Text style={styles.advice}>{finding.rejectAdvice}</Text>}
        </View>
      </View>
    </View>
  )
}

export function NewFinding() {
  const { userId } = useSlice('login')
  const form = useForm(putDiscovery, { auditDepartmentId: '', title: '', opportunityDiscription: '' })
  const [pictures, setPictures] = useState<string[]>([])
  /** The strip adds at its end, here the newest picture comes first. */
  const keep = (next: string[]) =>
    setPictures(now => [
      ...next.filter(picture => !now.includes(picture)),
      ...now.filter(picture => next.includes(picture)),
    ])

  const save = async () => {
    const me = await readMe()
    if (!me) return undefined
    return form.save({
      opportunityPics: writePictures(pictures),
      submitDate: new Date().toISOString(),
      proposerId: userId,
      proposer: me.realName,
      status: 0,
      proposerPic: me.headImgUrl,
    })
  }
  return (
    <Page buttons={<SaveButton title="提交" save={save} refreshes="refreshFinding" failure="操作失败，请重新发送！" />}>
      <Section title="选择审批部门">
        <Choices
          of="department"
          choices={rows => rows.map(({ id, orgName }) => ({ label: orgName ?? '', value: id! }))}
          {...form.choice('auditDepartmentId')}
        />
      </Section>
      <TextRow label="填写改善标题" placeholder="输入改善标题" maxLength={30} {...form.text('title')} />
      <TextRow
        label="改善机会具体描述"
        placeholder="请详细陈述为什么要改善，改善后的收益有哪些，提供一些数据支撑证明你的想法"
        multiline
        maxLength={60}
        {...form.text('opportunityDiscription')}
      />
      <Section title="上传照片">
        <PictureStrip pictures={pictures} onChange={keep} folder="MyFinding" />
      </Section>
    </Page>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  add: { paddingHorizontal: sizes.edge, paddingTop: 10 },
  card: { flexDirection: 'row', gap: sizes.gap },
  texts: { flex: 1, gap: 4 },
  title: { fontSize: sizes.text, lineHeight: 21, fontWeight: '600', color: colors.text },
  why: { fontSize: sizes.small, lineHeight: 19, color: colors.label },
  line: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: sizes.gap },
  time: { fontSize: sizes.tiny, lineHeight: 18, color: colors.faint },
  status: { fontWeight: '600', color: colors.text },
  advice: { flexShrink: 1, fontSize: sizes.tiny, lineHeight: 18, fontWeight: '600', color: colors.red },
})
