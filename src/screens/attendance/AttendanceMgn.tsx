/*
 * Joins three attendance views as tabs under one add button, which asks what to create and opens
 * the matching form.
 */
import { ask } from '../../components/ask'
import { useAddButton } from '../../components/kit'
import { TabView } from '../../components/TabView'
import { navigate } from '../../services/navigation'
import { PayLeaveList } from './paidLeave'
import { YcqTab } from './plans'
import { GrTab } from './rules'

const creations = [
  ['月出勤', () => navigate('EditYcq')],
  ['带薪假', () => navigate('PutPl')],
  ['考勤规则', () => navigate('PutGR')],
] as const

const pages = [
  { key: 'plans', title: '月出勤计划', icon: 'moon', render: () => <YcqTab /> },
  { key: 'leave', title: '带薪假管理', icon: 'emoji-happy', render: () => <PayLeaveList /> },
  { key: 'rules', title: '考勤设置', icon: 'location', render: () => <GrTab /> },
] as const

export function AttendanceMgn() {
  useAddButton(async () => {
    const buttons = [...creations.map(([title]) => title), '稍后再说']
    const answer = await ask({ title: '选择新建项目', buttons, isOptional: true })
    // The buttons keep the order of creations, so the answer serves as an index into it: 1 opens
    // PutPl. The last button stands at 3, where nothing is found and nothing happens.
    creations[answer]?.[1]()
  })
  return <TabView pages={pages} />
}
