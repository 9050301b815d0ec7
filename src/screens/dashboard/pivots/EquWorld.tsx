/*
 * Shows one machine on a page of independent blocks: its own record, its parts, its stops by month
 * and by broken part, and its maintenance items. The navigation parameters supply an id and a
 * name, and each block sends its own query with one of them. The stop charts share one filter and
 * differ in how they group the records.
 */
import { PercentPieChart } from '../../../components/charts/PercentPieChart'
import { TargetBarChart } from '../../../components/charts/targetCharts'
import { Page } from '../../../components/kit'
import { formatDate, yearStart } from '../../../services/dates'
import type { ScreenProps } from '../../../services/navigation'
import { queryAndonDetailMap } from '../../../services/operations/andon'
import { queryEcList, queryEquipment, queryParts } from '../../../services/operations/equipment'
import { CardBlock, ChartBlock, TableBlock } from './blocks'
import { monthly } from './queries'

/**
 * Only the machine's own record is found by id. Parts, stops and maintenance items are matched by
 * `equipmentName`, so a name that differs from the stored one leaves those blocks empty while the
 * facts still appear.
 */
export function EquWorld({ params: { equipmentId, equipmentName } }: ScreenProps<'EquWorld'>) {
  // Built when a query runs, so the start of the year is that of the moment of asking. The monthly
  // chart depends on this bound: it groups by month number alone, and without it the stops of
  // March in two different years would both land in '03' and be added up.
  const stops = () => ({ BREAKDOWN_EQUIPMENT$eq: equipmentName, GMT_CREAT$ge: yearStart() })
  return (
    <Page>
      <CardBlock
        title="# 设备信息"
        query={() => queryEquipment({ ID$eq: equipmentId })}
        facts={machine => [
          ['设备名称： ', machine.equipmentName],
          ['设备型号： ', machine.modelMn],
          ['资产编号： ', machine.assetNb],
          ['设备价值： ', `¥ ${machine.assetValue ?? ''}`],
          ['购入时间： ', formatDate(machine.purchaseTime)],
          ['使用寿命： ', `${machine.designedLife ?? ''} 小时`],
          ['制造厂商： ', machine.manufacturer],
          ['联系售后： ', machine.afterSaleServiceContact],
        ]}
      />
      <TableBlock
        title="# 组件信息"
        empty="暂无信息"
        query={() => queryParts({ EQUIPMENT_NAME$eq: equipmentName })}
        columns={[
          ['组件名称', part => part.partName, 1.6],
          ['所属系统', part => part.systemName, 1.1],
          ['最近维修', part => formatDate(part.lastRepairTime) ?? '无', 1.4],
          ['联系采购', part => part.purchaseContact, 2],
        ]}
      />
      <ChartBlock
        title="#宕机趋势"
        chart="月度宕机趋势(全年)"
        query={() => queryAndonDetailMap({ ...stops(), ...monthly('SUM(ifnull(DURANCE,0))') })}
      >
        {dataSource => <TargetBarChart chartData={{ dataSource }} />}
      </ChartBlock>
      <ChartBlock
        title="#停机分析"
        chart="按零件名称(全年)"
        query={() =>
          queryAndonDetailMap({
            ...stops(),
            sql$groupBy: 'BREAKDOWN_PART',
            sql$select: ['SUM(ifnull(DURANCE,0)) AS value', 'BREAKDOWN_PART AS label'],
          })
        }
      >
        {parts => <PercentPieChart chartData={parts} />}
      </ChartBlock>
      <TableBlock
        title="# 维护项目"
        empty="暂无信息"
        query={() => queryEcList({ EQUIPMENT_NAME$eq: equipmentName })}
        columns={[
          ['检查点', item => item.checkPoint, 2],
          ['检查项', item => item.checkItems, 2],
          ['检查频次', item => item.checkFrequency],
          ['所需时间', item => item.needTime],
        ]}
      />
    </Page>
  )
}
