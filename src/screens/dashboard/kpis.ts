import { shareKpis } from '../../records/kpi'

// prettier-ignore
const beforeStores = [
  '应付账款', '应收账款', '工资支出', '销售收入', '采购支出', '质量投诉次数', '交付投诉次数', '制造成本变动值',
  '改善建议提案数', '改善项目完成数', '改善收益', '次品率', '设备综合效率', '累计停机时长', '加班时长', '人均小时产出',
  '高效会议综合得分', '任务按时完成率', '出勤迟到早退人次', '原料交付延迟次数', '原料平均交付周期', '原料库存金额',
  '原料退货次数', '成品库存金额',
]
const afterStores = ['报废金额', '报废率', '员工能力提升达成率']

/** The plant's figures in the order in which the cards and the trends offer them. */
export const plantKpis = {
  part1: [...beforeStores, '半成品库存金额', '备件库存金额', '库存准确率', '库存水平', ...afterStores],
  part2: [...beforeStores, '库存准确率', '库存水平', '备件库存金额', '半成品库存金额', ...afterStores],
}
// prettier-ignore
export const lineKpis = [
  '累计停机时长', '次品率', '设备综合效率', '加班时长', '人均小时产出', '报废金额', '报废率', '半成品库存金额',
  '制造成本变动值',
]

// prettier-ignore
const flows = [
  '加班时长', '销售收入', '总销售额', '采购支出', '工资支出', '报废金额', '累计停机时长', '改善建议提案数', '改善提案数',
  '改善项目完成数', '改善收益',
]

/** How a figure is drawn: as an amount that flows, as percents of a whole, or else as the height of a level. */
export const kindOf = (kpi: string) => (flows.includes(kpi) ? 'flow' : shareKpis.includes(kpi) ? 'share' : 'level')
