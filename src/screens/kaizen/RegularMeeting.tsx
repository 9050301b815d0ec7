/*
 * Shows a project from the params as they were handed over, and reads its tasks by the id. Just
 * the tasks depend on the segment: the choice is itself a piece of filter that is merged into the
 * task query, while Team and MeetingScores get nothing but the project id.
 */
import { useState } from 'react'
import { Heading, InfoRow, Missing, Page, Section, useRows } from '../../components/kit'
import { SegmentedControl } from '../../components/SegmentedControl'
import { formatDate } from '../../services/dates'
import type { ScreenProps } from '../../services/navigation'
import { HeadLine, MeetingScores, Paragraph, ProjectHead, Team } from './shared'
import { TaskBlock } from './tasks'

/**
 * 4 and below is open, 5 and above is done, so a whole-number status falls into exactly one
 * segment.
 */
const segments = [
  { label: '未完成', value: { TASK_STATUS$le: 4 } },
  { label: '已完成', value: { TASK_STATUS$ge: 5 } },
]

/** A project that lives on its meetings, for everybody to read. */
export function RegularMeeting({ params }: ScreenProps<'RegularMeeting'>) {
  // Holds the filter object of the segment itself, so no lookup stands between the choice and the
  // query.
  const [range, setRange] = useState<object>(segments[0].value)
  const tasks = useRows('task', { KAIZEN_ID$eq: params.id, ...range })
  return (
    <Page>
      <ProjectHead project={params}>
        <HeadLine>责任人：{params.pmName}</HeadLine>
      </ProjectHead>
      <Section title="简介">
        <Paragraph>{params.chanceDisc}</Paragraph>
      </Section>
      <Heading>关键指标</Heading>
      <InfoRow label="目标:">{params.object}</InfoRow>
      <InfoRow label="范围:">{params.region}</InfoRow>
      <InfoRow label="周期:">
        {formatDate(params.startDate)} 至 {formatDate(params.endDate)}
      </InfoRow>
      <Section title="行动计划">
        <SegmentedControl choices={segments} value={range} onChange={setRange} />
        <Missing {...tasks} empty="暂无任务" />
        {tasks.rows.map(task => (
          <TaskBlock key={task.id} task={task} />
        ))}
      </Section>
      <Team title="会议成员" projectId={params.id} />
      <MeetingScores projectId={params.id} />
    </Page>
  )
}
