/*
 * Builds the pages that open for a stock location, from a code holding location, material and
 * line. Made serves goods produced in the plant and Bought those from suppliers; each is given the
 * query of its store, so that one layout fits several kinds of stock. The two remaining pages are
 * put together directly from the same pieces. Small functions turn a stock record into facts, and
 * every page ends with or contains the stocktaking differences of its location.
 */
import type { ReactNode } from 'react'
import { TargetBarChart } from '../../../components/charts/targetCharts'
import { Page } from '../../../components/kit'
import type { Code } from '../../../records/codes'
import { exact, labelOf, numberOf } from '../../../records/fields'
import { defectResultsInPivot } from '../../../records/quality'
import { deviationStatusesShort, replenishStrategies, type StockLocation } from '../../../records/warehouse'
import type { ListAnswer } from '../../../services/api'
import { formatDate, yearStart } from '../../../services/dates'
import type { ScreenProps } from '../../../services/navigation'
import { querySpare } from '../../../services/operations/equipment'
import { queryOrderMap } from '../../../services/operations/planning'
import { queryPbom } from '../../../services/operations/production'
import { queryPurOrder } from '../../../services/operations/purchasing'
import { queryDefectByMonth, queryIir, queryRcr } from '../../../services/operations/quality'
import {
  queryCsFlowMap,
  queryFgInventory,
  queryInvDev,
  queryLrs,
  queryRbInventory,
  queryRmInventory,
  querySpInventory,
} from '../../../services/operations/warehouse'
import { CardBlock, ChartBlock, TableBlock, type Fact } from './blocks'
import { monthly, monthStart } from './queries'

/**
 * All pages read the code in the form used for finished goods, whichever store it belongs to.
 */
interface Scanned {
  /** What the code on the shelf says. */
  code: Code<'finishedGoods'>
}

/**
 * Location and material must both match, since either alone could also find other stock.
 */
const placeOf = ({ locationNb, materialNb }: Scanned['code']) => ({
  LOCATION_NB$eq: locationNb,
  MATERIAL_NB$eq: materialNb,
})

/**
 * Kept apart from the stock facts because Bought shows no line and LmWorld has a delivery stop and
 * a train instead.
 */
const shelfOf = ({ locationNb, lineName }: StockLocation): Fact[] => [
  ['库位编号： ', locationNb],
  ['所属产线： ', lineName],
]

/**
 * Reads the field names of StockLocation. LmWorld gets records with shorter names such as
 * `currentInv` and renames them before it calls this.
 */
const stockOf = (stock: StockLocation): Fact[] => [
  ['产品名称： ', stock.materialName],
  ['产品编号： ', stock.materialNb],
  ['当前库存： ', stock.currentInventory],
  ['库存单位： ', stock.unit],
  ['最大库存： ', stock.maxInventory],
  ['安全库存： ', stock.safeInventory],
]

/**
 * Only a missing time is left blank: 0 is shown as 0分钟, which a plain truth test would have
 * hidden.
 */
const replenishmentOf = ({ replenishStrategy, replenishLt }: StockLocation): Fact[] => [
  ['补货策略： ', labelOf(replenishStrategies, replenishStrategy)],
  ['补货周期： ', replenishLt == null ? '' : `${replenishLt}分钟`],
]

/**
 * Lists this year's records with a status above 0. The difference is booked minus counted, so 10
 * in the system and 8 on the shelf give 2, and a surplus comes out negative. A missing amount
 * counts as 0.
 */
const Deviations = ({ code }: Scanned) => (
  <TableBlock
    title="# 盘点异常"
    query={() => queryInvDev({ ...placeOf(code), STATUS$gt: 0, GMT_CREAT$ge: yearStart() })}
    columns={[
      ['状态', deviation => labelOf(deviationStatusesShort, deviation.status, '盘盈解决')],
      ['差异', ({ systemAmount, checkedAmount }) => numberOf(exact((systemAmount ?? 0) - (checkedAmount ?? 0)))],
      ['发现', deviation => deviation.creator],
      ['时间', deviation => formatDate(deviation.gmtCreat)],
    ]}
  />
)

/** What was wrong this month with goods from the scanned location's line. */
const Faults = ({ code }: Scanned) => {
  // Shared by both tables, so they cover the same material, line and month. The second adds NC_NB
  // above 0 and thereby leaves out samples without defects.
  const madeThisMonth = () => ({
    MATERIAL_NB$eq: code.materialNb,
    LINE_ID$eq: code.lineId,
    GMT_CREAT$ge: monthStart(),
  })
  // A fragment, so that both tables become blocks of the surrounding page like the others.
  return (
    <>
      <TableBlock
        title="# 在线缺陷（本月）"
        query={() => queryDefectByMonth(madeThisMonth())}
        columns={[
          ['类别', defect => defect.defectType],
          ['数量', defect => defect.defectAmount],
          ['描述', defect => defect.defectDisc],
          ['结果', defect => labelOf(defectResultsInPivot, defect.dealResult, '集中处理')],
        ]}
      />
      <TableBlock
        title="# 抽检缺陷（本月）"
        query={() => queryRcr({ ...madeThisMonth(), NC_NB$gt: 0 })}
        columns={[
          ['抽样数量', sample => sample.sampleSize],
          ['缺陷数量', sample => sample.ncNb],
          ['不符描述', sample => sample.ncDisc],
          ['抽样结果', sample => (Number(sample.insResult) === 1 ? '通过' : '不通过')],
        ]}
      />
    </>
  )
}

interface StoreProps extends Scanned {
  /**
   * Receives the filter from placeOf and must answer with records shaped like StockLocation,
   * because the facts are read from them directly.
   */
  query: (place: ReturnType<typeof placeOf>) => Promise<ListAnswer<StockLocation> | undefined>
  /**
   * Extra blocks, which Made places between the bill of materials and the stocktaking differences.
   * Bought does not draw them.
   */
  children?: ReactNode
}

/** What the plant makes itself. */
const Made = ({ code, query, children }: StoreProps) => (
  <Page>
    <CardBlock
      title="# 库位信息"
      query={() => query(placeOf(code))}
      facts={stock => [...shelfOf(stock), ...stockOf(stock), ...replenishmentOf(stock)]}
    />
    <TableBlock
      title="# BOM信息"
      empty="暂无信息"
      query={() => queryPbom({ PARENT_NB$eq: code.materialNb, LINE_ID$eq: code.lineId })}
      columns={[
        ['子料名称', part => part.childName, 2],
        ['子料编号', part => part.childNb, 2],
        ['数量', part => part.childAmount],
        ['单位', part => part.childUnit],
      ]}
    />
    {children}
    <Deviations code={code} />
    <Faults code={code} />
  </Page>
)

/**
 * Adds no blocks of its own, so it shows just what Made offers.
 */
export const SpWorld = ({ params }: ScreenProps<'SpWorld'>) => <Made code={params} query={querySpInventory} />

/**
 * Adds a sales chart to the common layout. It keeps to STATUS up to 2, as the sales pie of the
 * dashboard does, to leave cancelled orders out. The bound at the start of the year keeps equal
 * months of different years apart.
 */
export const FpWorld = ({ params }: ScreenProps<'FpWorld'>) => (
  <Made code={params} query={queryFgInventory}>
    <ChartBlock
      title="#销售趋势"
      chart="月度销量趋势(全年)"
      query={() =>
        queryOrderMap({
          MATERIAL_NB$eq: params.materialNb,
          GMT_CREAT$ge: yearStart(),
          STATUS$le: 2,
          ...monthly('SUM(IFNULL(ORDER_VOLUME,0))'),
        })
      }
    >
      {dataSource => <TargetBarChart chartData={{ dataSource }} />}
    </ChartBlock>
  </Made>
)

/** Suppliers are known by the first characters of their long names. */
const short = (supplier?: string | null) => String(supplier ?? '').slice(0, 6)

/** What comes from suppliers. */
const Bought = ({ code, query }: StoreProps) => {
  // Used by the inspection and delivery tables, which look at the material wherever it is stored.
  // Only the stock record and the differences are tied to the scanned location.
  const thisYear = () => ({ MATERIAL_NB$eq: code.materialNb, GMT_CREAT$ge: yearStart() })
  // The fact with an empty label fills the cell beside the location number, where other pages name
  // the line. Without it all later facts would move up by one and the pairs would break. Among the
  // tables, the deliveries keep a status strictly between 0 and 5, so 0 and 5 themselves are left
  // out.
  return (
    <Page>
      <CardBlock
        title="# 库位信息"
        query={() => query(placeOf(code))}
        facts={stock => [['库位编号： ', stock.locationNb], [''], ...stockOf(stock), ...replenishmentOf(stock)]}
      />
      <Deviations code={code} />
      <ChartBlock
        title="#消耗趋势"
        chart="月度消耗趋势(全年)"
        query={() =>
          queryCsFlowMap({
            MATERIAL_NB$eq: code.materialNb,
            APPLICATOR_ID$isNotNUll: 'true',
            GMT_CREAT$ge: yearStart(),
            ...monthly('SUM(IFNULL(AMOUNT,0))'),
          })
        }
      >
        {dataSource => <TargetBarChart chartData={{ dataSource }} />}
      </ChartBlock>
      <TableBlock
        title="# 来料检验（全年）"
        query={() => queryIir({ ...thisYear(), NC_NB$gt: 0 })}
        columns={[
          ['供应商', inspection => short(inspection.supplier), 2],
          ['抽样数量', inspection => inspection.sampleSize, 1.5],
          ['缺陷数量', inspection => inspection.ncNb, 1.5],
          ['不符描述', ({ insType, insName }) => `${insType ?? ''}-${insName ?? ''}`, 2],
        ]}
      />
      <TableBlock
        title="# 交付异常（全年）"
        query={() => queryPurOrder({ ...thisYear(), STATUS$gt: 0, STATUS$lt: 5 })}
        columns={[
          ['供应商', order => short(order.supplierName), 1.6],
          ['交付数量', order => order.depositAmount],
          ['到货日期', order => formatDate(order.arriveDate), 1.4],
          ['订单编号', order => order.purOrderNb, 2],
        ]}
      />
    </Page>
  )
}

/**
 * Differs from the page below only in the store that is asked; a change to Bought shows on both.
 */
export const RmWorld = ({ params }: ScreenProps<'RmWorld'>) => <Bought code={params} query={queryRmInventory} />
export const CsWorld = ({ params }: ScreenProps<'CsWorld'>) => <Bought code={params} query={querySpare} />

/**
 * Leaves out the replenishment facts, the bill of materials and the fault tables, so the code's
 * `lineId` is not used here.
 */
export const RbWorld = ({ params: code }: ScreenProps<'RbWorld'>) => (
  <Page>
    <CardBlock
      title="# 库位信息"
      query={() => queryRbInventory(placeOf(code))}
      facts={stock => [...shelfOf(stock), ...stockOf(stock)]}
    />
    <Deviations code={code} />
  </Page>
)

/** Beside a line the location is the stop where the tugger train delivers. */
export const LmWorld = ({ params: code }: ScreenProps<'LmWorld'>) => (
  <Page>
    <CardBlock
      title="# 库位信息"
      query={() => queryLrs({ LF_SITE_SN$eq: code.locationNb, MATERIAL_NB$eq: code.materialNb })}
      facts={({ lfSiteSn, trainNb, currentInv, maxInv, safeInv, ...stock }) => [
        ['送料站点： ', lfSiteSn],
        ['线路代号： ', trainNb],
        ...stockOf({ ...stock, currentInventory: currentInv, maxInventory: maxInv, safeInventory: safeInv }),
      ]}
    />
    <Deviations code={code} />
  </Page>
)
