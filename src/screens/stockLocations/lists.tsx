/*
 * Shows the stock location lists, one screen per store. A screen creates the filter for its model,
 * binds the filter's fields to input rows and passes both down; for six stores a shared component
 * adds sorting, reloading, the add button and the cards. Line-side stock goes to the paged list
 * directly, since it is ordered by delivery stop and names its line only by id. A pressed card
 * sends its row to the detail screen, which shows that row as it is.
 */
import type { ComponentProps } from 'react'
import {
  Cell,
  CodeMark,
  keywordHint,
  LineRow,
  PagedList,
  RecordCard,
  TextRow,
  useAddButton,
  useFilter,
  useLineName,
} from '../../components/kit'
import { navigate } from '../../services/navigation'

/**
 * Combined into route and reload names, so 'Rm' stands for PutRmWh, RmWhDetail and refreshRmWh at
 * once. The reload name must equal the one that the store's form and detail screens announce.
 */
type Store = 'Fp' | 'Sp' | 'Rm' | 'Rb' | 'Cs' | 'Tj'
/**
 * Chosen separately from the store code, and the types do not tie the two together: store "Cs"
 * goes with "spare", and a wrong pair would still compile.
 */
type Model = 'fgInventory' | 'spInventory' | 'rmInventory' | 'rbInventory' | 'spare' | 'tjInventory'

/**
 * The two filter props take their types from PagedList itself, so they follow any change there.
 * Nothing else of the list can be set by a screen, which keeps row height and sorting the same for
 * these stores.
 */
interface Props extends Pick<ComponentProps<typeof PagedList<Model>>, 'filter' | 'filterRows'> {
  store: Store
  /**
   * Not read by name in Locations: it travels in the rest props and reaches PagedList through the
   * final spread, together with `filter` and `filterRows`.
   */
  of: Model
  /** Whether the store's locations belong to production lines. */
  lined?: boolean
}

/** The stores that keep their locations by code. */
function Locations({ store, lined, ...list }: Props) {
  // Navigates without a record, which the form takes as a new location. A card's detail screen
  // opens the same route with one.
  useAddButton(() => navigate(`Put${store}Wh`))
  return (
    <PagedList rowHeight={80} query={{ LOCATION_NB$orderBy: 'ASC' }} reloadOn={`refresh${store}Wh`} {...list}>
      {location => (
        <RecordCard onPress={() => navigate(`${store}WhDetail`, location)}>
          <Cell label="库位编号">{location.locationNb}</Cell>
          <Cell label="物料名称">{location.materialName}</Cell>
          <Cell label="物料编号">{location.materialNb}</Cell>
          {lined && 'lineName' in location ? <Cell label="所属产线">{location.lineName}</Cell> : <CodeMark />}
        </RecordCard>
      )}
    </PagedList>
  )
}

export function FpWh() {
  // The model named here has to be the one given as `of`, because the filter's columns are applied
  // to that model's query.
  const filter = useFilter('fgInventory')
  return (
    <Locations
      store="Fp"
      of="fgInventory"
      lined
      filter={filter}
      filterRows={
        <>
          <TextRow label="产品编号： " placeholder={keywordHint} {...filter.text('MATERIAL_NB$eq')} />
          <TextRow label="库位编号： " placeholder={keywordHint} {...filter.text('LOCATION_NB$eq')} />
          <LineRow empty="暂无部门信息" {...filter.choice('LINE_ID$eq')} />
        </>
      }
    />
  )
}

/**
 * `lined` controls only the card's line cell. The line filter is a separate row written out below,
 * so a store with lines needs both.
 */
export function SpWh() {
  const filter = useFilter('spInventory')
  return (
    <Locations
      store="Sp"
      of="spInventory"
      lined
      filter={filter}
      filterRows={
        <>
          <TextRow label="产品编号： " {...filter.text('MATERIAL_NB$eq')} />
          <TextRow label="库位编号： " {...filter.text('LOCATION_NB$eq')} />
          <LineRow empty="暂无部门信息" {...filter.choice('LINE_ID$eq')} />
        </>
      }
    />
  )
}

/**
 * Each input has its own hint, since the name is matched loosely with `$like` while number and
 * location are compared with `$eq`.
 */
export function RmWh() {
  const filter = useFilter('rmInventory')
  return (
    <Locations
      store="Rm"
      of="rmInventory"
      filter={filter}
      filterRows={
        <>
          <TextRow label="产品名称： " placeholder={keywordHint} {...filter.text('MATERIAL_NAME$like')} />
          <TextRow label="产品编号： " placeholder="请输入料号" {...filter.text('MATERIAL_NB$eq')} />
          <TextRow label="库位编号： " placeholder="请输入库位编号" {...filter.text('LOCATION_NB$eq')} />
        </>
      }
    />
  )
}

/**
 * Without `lined`, each card ends in a code mark where other stores show the production line.
 */
export function RbWh() {
  const filter = useFilter('rbInventory')
  return (
    <Locations
      store="Rb"
      of="rbInventory"
      filter={filter}
      filterRows={
        <>
          <TextRow label="产品编号： " placeholder={keywordHint} {...filter.text('MATERIAL_NB$eq')} />
          <TextRow label="库位编号： " placeholder={keywordHint} {...filter.text('LOCATION_NB$eq')} />
        </>
      }
    />
  )
}

/**
 * Rows appear in the order written, so the material number comes before the name here, unlike in
 * RmWh.
 */
export function CsWh() {
  const filter = useFilter('spare')
  return (
    <Locations
      store="Cs"
      of="spare"
      filter={filter}
      filterRows={
        <>
          <TextRow label="物料编号： " placeholder={keywordHint} {...filter.text('MATERIAL_NB$eq')} />
          <TextRow label="物料名称： " placeholder={keywordHint} {...filter.text('MATERIAL_NAME$like')} />
          <TextRow label="库位编号： " placeholder={keywordHint} {...filter.text('LOCATION_NB$eq')} />
        </>
      }
    />
  )
}

/**
 * Tools share the location columns of the goods stores, so their number is also filtered through
 * `MATERIAL_NB$eq`. Their two states appear only on the detail screen.
 */
export function TjWh() {
  const filter = useFilter('tjInventory')
  return (
    <Locations
      store="Tj"
      of="tjInventory"
      filter={filter}
      filterRows={
        <>
          <TextRow label="产品编号： " {...filter.text('MATERIAL_NB$eq')} />
          <TextRow label="库位编号： " {...filter.text('LOCATION_NB$eq')} />
        </>
      }
    />
  )
}

/** Line-side stock is kept by the stop where the tugger train delivers it. */
export function LmWh() {
  // Gives a function from line id to name, called once per card while rendering. The name is not
  // added to the row on navigation, because the detail screen resolves it again from `lineId`.
  const lineName = useLineName()
  // Held by the screen and not by the list, so the input rows and the query work on the same
  // values.
  const filter = useFilter('lrs')
  useAddButton(() => navigate('PutLmWh'))
  return (
    <PagedList
      of="lrs"
      rowHeight={80}
      query={{ LF_SITE_SN$orderBy: 'ASC' }}
      reloadOn="refreshLmWh"
      filter={filter}
      filterRows={
        <>
          <TextRow label="产品编号： " {...filter.text('MATERIAL_NAME$like')} />
          <TextRow label="配送站点： " numeric {...filter.text('LF_SITE_SN$eq')} />
          <LineRow empty="暂无部门信息" {...filter.choice('LINE_ID$eq')} />
        </>
      }
    >
      {stock => (
        <RecordCard onPress={() => navigate('LmWhDetail', stock)}>
          <Cell label="物料名称">{stock.materialName}</Cell>
          <Cell label="物料编号">{stock.materialNb}</Cell>
          <Cell label="所属产线">{lineName(stock.lineId)}</Cell>
          <Cell label="配送站点">{stock.lfSiteSn}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}
