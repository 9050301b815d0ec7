/*
 * Shows paged lists of stock locations, one screen per store. Six stores share one component and
 * differ only in store code, model and text filters, while line-side stock has its own screen
 * because it is sorted and filtered by delivery stop. Each screen owns a set of filter fields,
 * binds them to input rows and hands the same object to the paged list. Pressing a card passes the
 * whole row to the detail screen through navigation, and the add button opens the store's form
 * without a record.
 */
import {
  Cell,
  LineRow,
  PagedList,
  RecordCard,
  TextRow,
  useAddButton,
  useFields,
  useLines,
} from '../../components/records'
import { Icon } from '../../components/Icon'
import { colors } from '../../components/theme'
import { sameId } from '../../records/fields'
import type { LineStock, StockLocation } from '../../records/warehouse'
import type { Filter } from '../../services/families'
import { navigate } from '../../services/navigation'

/**
 * The code is spliced into route and reload names: 'Fp' gives PutFpWh, FpWhDetail and refreshFpWh.
 * A new code therefore needs routes of exactly that shape.
 */
type Store = 'Fp' | 'Sp' | 'Rm' | 'Rb' | 'Cs' | 'Tj'
type Model = 'fgInventory' | 'spInventory' | 'rmInventory' | 'rbInventory' | 'spare' | 'tjInventory'
/**
 * These are keys of the filter object, with the comparison after the dollar sign. They also serve
 * as React keys for the input rows, so a store may list a column only once.
 */
type Column = 'LOCATION_NB$eq' | 'MATERIAL_NB$eq' | 'MATERIAL_NAME$like'

const fuzzy = '请输入关键字（模糊搜索）'

interface Props {
  store: Store
  model: Model
  /** The texts that the list is narrowed by: label, column and what the empty input says. */
  texts: [label: string, column: Column, placeholder: string][]
  /** Whether the store's locations belong to production lines. */
  lined?: boolean
}

/** The stores that keep their locations by code. */
function Locations({ store, model, texts, lined }: Props) {
  // All four conditions exist for every store, and null means not set. A store without an input
  // for a column leaves it null: RbWh offers no line or name input, so those two stay null.
  const filter = useFields<Filter<StockLocation>>({
    LINE_ID$eq: null,
    LOCATION_NB$eq: null,
    MATERIAL_NB$eq: null,
    MATERIAL_NAME$like: null,
  })
  useAddButton(() => navigate(`Put${store}Wh`))
  return (
    <PagedList
      model={model}
      rowHeight={80}
      query={{ LOCATION_NB$orderBy: 'ASC' }}
      reloadOn={`refresh${store}Wh`}
      filter={filter}
      filterRows={
        <>
          {texts.map(([label, column, placeholder]) => (
            <TextRow key={column} label={label} placeholder={placeholder} {...filter.text(column)} />
          ))}
          {lined && <LineRow empty="暂无部门信息" {...filter.choice('LINE_ID$eq')} />}
        </>
      }
    >
      {location => (
        <RecordCard onPress={() => navigate(`${store}WhDetail`, location)}>
          <Cell label="库位编号">{location.locationNb}</Cell>
          <Cell label="物料名称">{location.materialName}</Cell>
          <Cell label="物料编号">{location.materialNb}</Cell>
          {lined && 'lineName' in location ? (
            <Cell label="所属产线">{location.lineName}</Cell>
          ) : (
            <Cell>
              <Icon name="grid" size={18} color={colors.faint} />
            </Cell>
          )}
        </RecordCard>
      )}
    </PagedList>
  )
}

/**
 * With `lined` the screen gains the line filter, and each card shows the line if its row has a
 * `lineName` key. Otherwise the fourth cell holds a grid icon.
 */
export const FpWh = () => (
  <Locations
    store="Fp"
    model="fgInventory"
    lined
    texts={[
      ['产品编号： ', 'MATERIAL_NB$eq', fuzzy],
      ['库位编号： ', 'LOCATION_NB$eq', fuzzy],
    ]}
  />
)

export const SpWh = () => (
  <Locations
    store="Sp"
    model="spInventory"
    lined
    texts={[
      ['产品编号： ', 'MATERIAL_NB$eq', '请输入'],
      ['库位编号： ', 'LOCATION_NB$eq', '请输入'],
    ]}
  />
)

/**
 * The order of `texts` is the order of the input rows, so the name comes first here.
 */
export const RmWh = () => (
  <Locations
    store="Rm"
    model="rmInventory"
    texts={[
      ['产品名称： ', 'MATERIAL_NAME$like', fuzzy],
      ['产品编号： ', 'MATERIAL_NB$eq', '请输入料号'],
      ['库位编号： ', 'LOCATION_NB$eq', '请输入库位编号'],
    ]}
  />
)

export const RbWh = () => (
  <Locations
    store="Rb"
    model="rbInventory"
    texts={[
      ['产品编号： ', 'MATERIAL_NB$eq', fuzzy],
      ['库位编号： ', 'LOCATION_NB$eq', fuzzy],
    ]}
  />
)

export const CsWh = () => (
  <Locations
    store="Cs"
    model="spare"
    texts={[
      ['物料编号： ', 'MATERIAL_NB$eq', fuzzy],
      ['物料名称： ', 'MATERIAL_NAME$like', fuzzy],
      ['库位编号： ', 'LOCATION_NB$eq', fuzzy],
    ]}
  />
)

export const TjWh = () => (
  <Locations
    store="Tj"
    model="tjInventory"
    texts={[
      ['产品编号： ', 'MATERIAL_NB$eq', '请输入'],
      ['库位编号： ', 'LOCATION_NB$eq', '请输入'],
    ]}
  />
)

/** Line-side stock is kept by the stop where the tugger train delivers it. */
export function LmWh() {
  // The lines are loaded once for the screen and shared by all cards, which look up their own line
  // by id.
  const lines = useLines()
  const filter = useFields<Filter<LineStock>>({ LINE_ID$eq: null, LF_SITE_SN$eq: null, MATERIAL_NAME$like: null })
  useAddButton(() => navigate('PutLmWh'))
  return (
    <PagedList
      model="lrs"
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
      {stock => {
        // The result is undefined while no line matches, for instance before the lines have
        // arrived, and the cell is then empty. In the navigation below, `stock` is spread after
        // `lineName`, so a `lineName` key on the row itself would win over the one found here.
        const lineName = lines.find(line => sameId(line.lineId, stock.lineId))?.lineName
        return (
          <RecordCard onPress={() => navigate('LmWhDetail', { lineName, ...stock })}>
            <Cell label="物料名称">{stock.materialName}</Cell>
            <Cell label="物料编号">{stock.materialNb}</Cell>
            <Cell label="所属产线">{lineName}</Cell>
            <Cell label="配送站点">{stock.lfSiteSn}</Cell>
          </RecordCard>
        )
      }}
    </PagedList>
  )
}
