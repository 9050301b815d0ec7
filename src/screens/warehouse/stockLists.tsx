/*
 * Lists what lies in the stores and beside the lines, with filters and the way to each place's
 * details. Four stores share `StockList` and differ in table, reload event, filter rows and target
 * screen; their buttons come in as children and stand above the list. Stock beside the lines has
 * other column names and another order, so `LmMgn` builds its own list from the same card. In each
 * list a tapped card passes its whole row to the next screen as parameters.
 */
import type { ReactNode } from 'react'
import { ActionBand } from '../../components/ActionBand'
import { Cell, LineRow, PagedList, RadioRow, TextRow, useFilter } from '../../components/kit'
import type { StockLocation } from '../../records/warehouse'
import type { RefreshEvent } from '../../services/events'
import { navigate } from '../../services/navigation'
import { StockCard } from './shared'

/**
 * The second value is a condition on two columns of the same row, passed on under `sql$apply`. 120
 * at a limit of 100 meets it, 100 does not, which is also where the bar of `StockCard` turns red.
 */
const conditions = [
  { label: '正常', value: '' },
  { label: '爆仓', value: 'CURRENT_INVENTORY>MAX_INVENTORY' },
]

interface Props {
  of: 'fgInventory' | 'spInventory' | 'rbInventory' | 'spare'
  /**
   * Has to be an event that bookings of this store send, or the list keeps showing old amounts.
   * The receipt of spares, for one, names `refreshCs`.
   */
  reloadOn: RefreshEvent
  rowHeight?: number
  /** Whether the places belong to production lines. */
  lined?: boolean
  /** Whether materials are also looked for by name. */
  named?: boolean
  /**
   * Gets the whole row, which the screens below use as navigation parameters.
   */
  onOpen: (place: StockLocation) => void
  children: ReactNode
}

/** What lies in a store, the fullest places first. */
function StockList({ of, reloadOn, rowHeight = 60, lined, named, onOpen, children }: Props) {
  // Typed by one table for all four stores, so the filter rows may only use columns that the
  // others have too. Each screen mounts its own `StockList` and thus has its own filter.
  const filter = useFilter('fgInventory')
  // The order goes by the amount, not by the share of the limit: 500 of 1000 stands before 90 of
  // 80. Overfull places are found through the storage state in the filter.
  return (
    <>
      {children}
      <PagedList
        of={of}
        rowHeight={rowHeight}
        query={{ CURRENT_INVENTORY$orderBy: 'DESC' }}
        reloadOn={reloadOn}
        filter={filter}
        filterRows={
          <>
            {named && (
              <TextRow label="物料名称： " placeholder="请输入名字关键字" {...filter.text('MATERIAL_NAME$like')} />
            )}
            <TextRow label="物料编号： " {...filter.text('MATERIAL_NB$eq')} />
            <TextRow label="库位编号： " {...filter.text('LOCATION_NB$eq')} />
            <RadioRow label="存储状态： " choices={conditions} {...filter.choice('sql$apply')} />
            {lined && <LineRow label="选择产线： " {...filter.choice('LINE_ID$eq')} />}
          </>
        }
      >
        {place => (
          <StockCard current={place.currentInventory} max={place.maxInventory} onPress={() => onOpen(place)}>
            <Cell label="库位编号">{place.locationNb}</Cell>
            <Cell label="物料名称">{place.materialName}</Cell>
            <Cell label="账面数量">{place.currentInventory}</Cell>
            <Cell label="物料编号">{place.materialNb}</Cell>
          </StockCard>
        )}
      </PagedList>
    </>
  )
}

/**
 * Route names are put together from the store: 'SP' opens `SPDeposit` and `SPDraw`. A further
 * store needs both routes under its own prefix.
 */
const Moves = ({ store }: { store: 'FP' | 'SP' | 'RB' }) => (
  <ActionBand
    actions={[
      { glyph: 'toShelf', label: '入库', onPress: () => navigate(`${store}Deposit`) },
      { glyph: 'fromShelf', label: '出库', onPress: () => navigate(`${store}Draw`) },
      { glyph: 'warning', label: '异常', onPress: () => navigate('InvDev') },
    ]}
  />
)

export const FPMgn = () => (
  <StockList of="fgInventory" reloadOn="refreshFgInv" lined onOpen={place => navigate('FPDetail', place)}>
    <Moves store="FP" />
  </StockList>
)

/**
 * Reloads on `refreshDeposit`, the event that receipts of goods name as well, so it has no event
 * to itself.
 */
export const SPMgn = () => (
  <StockList
    of="spInventory"
    reloadOn="refreshDeposit"
    rowHeight={100}
    lined
    onOpen={place => navigate('SPDetail', place)}
  >
    <Moves store="SP" />
  </StockList>
)

/**
 * Neither lined nor named, which leaves the filter with material number, place number and storage
 * state.
 */
export const RBMgn = () => (
  <StockList of="rbInventory" reloadOn="refreshRb" onOpen={place => navigate('RBDetail', place)}>
    <Moves store="RB" />
  </StockList>
)

/**
 * Has its own buttons instead of `Moves`, as spares are also received and returned here, and
 * storing and drawing share one screen.
 */
export const CSMgn = () => (
  <StockList of="spare" reloadOn="refreshCs" named onOpen={place => navigate('CSDetail', place)}>
    <ActionBand
      actions={[
        { glyph: 'truck', label: '收货', onPress: () => navigate('CSRecieve') },
        { glyph: 'back', label: '退货', onPress: () => navigate('CSReturn') },
        { glyph: 'inOut', label: '存取', onPress: () => navigate('DeDrFl') },
        { glyph: 'warning', label: '异常', onPress: () => navigate('InvDev') },
      ]}
    />
  </StockList>
)

/** Beside the lines the tugger trains bring and production takes; nobody moves anything by hand. */
export function LmMgn() {
  // Typed by its own table, whose stock columns are `currentInv` and `maxInv`; the card below gets
  // them under the names it knows.
  const filter = useFilter('lrs')
  // Sorted by the number of the site, so the list follows the stations and not the amounts. There
  // is no band of buttons, since nothing is booked from here.
  return (
    <PagedList
      of="lrs"
      rowHeight={60}
      query={{ LF_SITE_SN$orderBy: 'ASC' }}
      reloadOn="refreshLmWh"
      filter={filter}
      filterRows={
        <>
          <TextRow label="物料编号： " {...filter.text('MATERIAL_NB$eq')} />
          <TextRow label="站点编号： " numeric {...filter.text('LF_SITE_SN$eq')} />
        </>
      }
    >
      {stock => (
        <StockCard current={stock.currentInv} max={stock.maxInv} onPress={() => navigate('LmDetail', stock)}>
          <Cell label="送料站点">{stock.lfSiteSn}</Cell>
          <Cell label="账面数量">{stock.currentInv}</Cell>
          <Cell label="物料名称">{stock.materialName}</Cell>
          <Cell label="送料线路">{stock.trainNb}</Cell>
        </StockCard>
      )}
    </PagedList>
  )
}
