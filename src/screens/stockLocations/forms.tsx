/*
 * Adds and edits stock locations, one form per store. Each screen gives useForm the store's put
 * operation, an object naming its fields, and the navigation params, which are undefined when a
 * location is added and hold the record when one is edited. Inputs write to that form, and a
 * shared save button sends it, refreshes the store's list and returns there. One field per store,
 * a stock figure or a tool's place, is saved together with the value it had when the screen
 * opened, because it can change while the form is open.
 */
import { useState } from 'react'
import {
  called,
  type Fields,
  LinePickRow,
  Page,
  PickRow,
  RadioRow,
  SaveButton,
  SearchRow,
  TextRow,
  useForm,
  useRows,
} from '../../components/kit'
import { choicesOf, type Draft } from '../../records/fields'
import {
  replenishStrategyChoices,
  toolConditions,
  toolPlaces,
  toolState,
  type StockLocation,
} from '../../records/warehouse'
import type { Answer } from '../../services/api'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putSpare } from '../../services/operations/equipment'
import { queryProductLineInfo } from '../../services/operations/production'
import { queryQcccd } from '../../services/operations/purchasing'
import {
  putFgInventory,
  putLrs,
  putRbInventory,
  putRmInventory,
  putSpInventory,
  putTjInventory,
} from '../../services/operations/warehouse'

/**
 * ProductSearch is typed for the full location, but it reads `lineId` only with `ofLine`. PutRbWh,
 * whose field list has no `lineId`, can therefore share it by leaving that flag off.
 */
type Form = Fields<Draft<StockLocation>>

/** What every place of goods is described by. */
const stocked = {
  id: null,
  locationNb: null,
  materialName: null,
  materialNb: null,
  unit: null,
  maxInventory: null,
  safeInventory: null,
  currentInventory: null,
}
/**
 * Screens spread this and append their own fields, so a key added here reaches every form built on
 * it: PutFpWh, PutSpWh, PutRmWh and PutCsWh. PutRbWh uses `stocked` directly and is unaffected.
 */
const replenished = { ...stocked, replenishStrategy: null, replenishLt: null }

/** A product that some line makes; with `ofLine` only those of the chosen line. */
const ProductSearch = ({ form, ofLine }: { form: Form; ofLine?: boolean }) => (
  <SearchRow
    label="物料名称"
    chosen={form.values.materialName}
    placeholder="科目名称关键字"
    search={keyword =>
      queryProductLineInfo({ MATERIAL_NAME$like: keyword, ...(ofLine ? { LINE_ID$eq: form.values.lineId } : {}) })
    }
    choices={rows => called(rows, product => product.materialName)}
    onChange={({ materialName, materialNb }) => form.set({ materialName, materialNb })}
  />
)

/**
 * Only these two fields are asked for, so forms with different extra fields can all use the
 * component.
 */
type Replenished = Pick<StockLocation, 'replenishStrategy' | 'replenishLt'>

const Replenishment = ({ form }: { form: Fields<Draft<Replenished>> }) => (
  <>
    <RadioRow label="补货策略" choices={choicesOf(replenishStrategyChoices)} {...form.choice('replenishStrategy')} />
    <TextRow label="补货周期(分钟)" numeric {...form.text('replenishLt')} />
  </>
)

/**
 * Ties a store's form to its save button. The store code decides both the list that refreshes and
 * the screen shown afterwards.
 */
interface SaveProps {
  store: 'Fp' | 'Sp' | 'Rm' | 'Rb' | 'Cs' | 'Lm' | 'Tj'
  /**
   * `more` holds extra values to send, always empty here, and `shown` holds the earlier value of
   * the moving field.
   */
  form: { changes: object; save: (more: object, shown: object) => Promise<Answer | undefined> }
  /**
   * The record as the screen received it, not the edited values; undefined when a location is
   * being added.
   */
  place: object | undefined
  /** The field that moves with the goods: what is typed takes the place only of what was shown. */
  moving?: string
  /**
   * Left undefined by some stores, in which case the button is given no message of its own.
   */
  success?: string
}

/**
 * Opened with `currentInventory` 50 and changed to 45, the form passes { currentInventory: 50 } as
 * shown. If only the unit was changed, it passes an empty object, so the stock figure is not
 * involved. The `in` test looks for the key and not its value, so a figure changed to 0 still
 * counts. For a new location `place` is undefined and the shown value is undefined too.
 */
const Save = ({ store, form, place, moving = 'currentInventory', success }: SaveProps) => (
  <SaveButton
    save={() => form.save({}, moving in form.changes ? { [moving]: place?.[moving as never] } : {})}
    refreshes={`refresh${store}Wh`}
    success={success}
    leave={() => navigate(`${store}Wh`)}
  />
)

/**
 * The line is picked before the product because the product search is limited to the chosen
 * `lineId`. Until a line is picked, that condition is sent with whatever empty value the form
 * holds.
 */
export function PutFpWh({ params }: ScreenProps<'PutFpWh'>) {
  // `lineName` is kept beside `lineId`, and one pick sets both, so the name and the id always come
  // from the same line.
  const form = useForm(putFgInventory, { ...replenished, lineId: null, lineName: null }, params)
  return (
    <Page buttons={<Save store="Fp" form={form} place={params} success="保存成功！" />}>
      <TextRow label="库位代号" {...form.text('locationNb')} />
      <LinePickRow
        label="所属产线"
        value={form.values.lineId}
        onChange={(lineId, lineName) => form.set({ lineId, lineName })}
      />
      <ProductSearch form={form} ofLine />
      <TextRow label="库存单位（必须与销售单位一致）" {...form.text('unit')} />
      <TextRow label="当前库存" numeric {...form.text('currentInventory')} />
      <TextRow label="最大库存" numeric {...form.text('maxInventory')} />
      <TextRow label="安全库存" numeric {...form.text('safeInventory')} />
      <Replenishment form={form} />
    </Page>
  )
}

/**
 * Name and number are typed separately here, not filled from a product search, so neither one
 * updates the other.
 */
export function PutSpWh({ params }: ScreenProps<'PutSpWh'>) {
  const form = useForm(putSpInventory, { ...replenished, lineId: null, lineName: null, bbbCount: null }, params)
  return (
    <Page buttons={<Save store="Sp" form={form} place={params} />}>
      <TextRow label="库位代号" {...form.text('locationNb')} />
      <LinePickRow
        label="所属产线"
        value={form.values.lineId}
        onChange={(lineId, lineName) => form.set({ lineId, lineName })}
      />
      <TextRow label="物料名称" {...form.text('materialName')} />
      <TextRow label="物料编号" {...form.text('materialNb')} />
      <TextRow label="库存单位（必须与对应BOM单位一致）" {...form.text('unit')} />
      <TextRow label="当前库存" numeric {...form.text('currentInventory')} />
      <TextRow label="安全库存" numeric {...form.text('safeInventory')} />
      <TextRow label="最大库存" numeric {...form.text('maxInventory')} />
      <TextRow label="补货批量" numeric {...form.text('bbbCount')} />
      <Replenishment form={form} />
    </Page>
  )
}

export function PutRmWh({ params }: ScreenProps<'PutRmWh'>) {
  // Picking an offer sets the supplier's name and id together; the name alone is what the picker
  // displays as chosen.
  const form = useForm(putRmInventory, { ...replenished, supplierName: null, supplierId: null }, params)
  const { materialNb } = form.values
  // The number for which offers are requested, kept apart from the typed one. It follows only when
  // the input loses focus, so typing "A100" leads to one request and not one per character.
  // Starting from the form's value means that an edited record gets its offers at once.
  const [offered, setOffered] = useState(materialNb)
  // An empty number becomes null, so that no empty text is sent as a condition. One page of ten
  // rows is requested, and further offers are not reachable from this picker.
  const offers = useRows(queryQcccd, { MATERIAL_NB: offered || null, current_page: 1, size_page: 10 })
  return (
    <Page buttons={<Save store="Rm" form={form} place={params} success="保存成功！" />}>
      <TextRow label="库位代号" {...form.text('locationNb')} />
      <TextRow label="物料名称" {...form.text('materialName')} />
      <TextRow label="物料编号" {...form.text('materialNb')} onBlur={() => setOffered(materialNb)} />
      <TextRow label="库存单位（必须与对应BOM单位一致）" {...form.text('unit')} />
      <PickRow
        label="供应厂家"
        chosen={form.values.supplierName}
        from={offers}
        choices={called(offers.rows, offer => offer.supplierName)}
        onChange={({ supplierName, supplierId }) => form.set({ supplierName, supplierId })}
        empty="暂无供应信息"
      />
      <TextRow label="当前库存" numeric {...form.text('currentInventory')} />
      <TextRow label="最大库存" numeric {...form.text('maxInventory')} />
      <TextRow label="安全库存" numeric {...form.text('safeInventory')} />
      <Replenishment form={form} />
    </Page>
  )
}

/**
 * Works without replenishment fields, and its product search covers the products of all lines
 * because `ofLine` is not set.
 */
export function PutRbWh({ params }: ScreenProps<'PutRbWh'>) {
  const form = useForm(putRbInventory, stocked, params)
  return (
    <Page buttons={<Save store="Rb" form={form} place={params} />}>
      <TextRow label="库位代号" {...form.text('locationNb')} />
      <ProductSearch form={form} />
      <TextRow label="单位" {...form.text('unit')} />
      <TextRow label="当前库存" numeric {...form.text('currentInventory')} />
      <TextRow label="最大库存" numeric {...form.text('maxInventory')} />
      <TextRow label="预警库存" numeric {...form.text('safeInventory')} />
    </Page>
  )
}

export function PutCsWh({ params }: ScreenProps<'PutCsWh'>) {
  // Needs no fields beyond the shared set, as a spare part has neither a line nor a supplier here.
  const form = useForm(putSpare, replenished, params)
  return (
    <Page buttons={<Save store="Cs" form={form} place={params} success="保存成功！" />}>
      <TextRow label="库位代号" {...form.text('locationNb')} />
      <TextRow label="物品名称" {...form.text('materialName')} />
      <TextRow label="物料编号" {...form.text('materialNb')} />
      <TextRow label="单位" {...form.text('unit')} />
      <TextRow label="当前库存" numeric {...form.text('currentInventory')} />
      <TextRow label="最大库存" numeric {...form.text('maxInventory')} />
      <TextRow label="安全库存" numeric {...form.text('safeInventory')} />
      <Replenishment form={form} />
    </Page>
  )
}

export function PutLmWh({ params }: ScreenProps<'PutLmWh'>) {
  // The fields are written out because this record uses `maxInv`, `safeInv`, `currentInv` and a
  // stop in place of `locationNb`. For the same reason the save button must be told `currentInv`:
  // the default name would never be among this form's changes, and the shown value would be
  // dropped silently.
  const form = useForm(
    putLrs,
    {
      id: null,
      lineId: null,
      materialName: null,
      materialNb: null,
      maxInv: null,
      safeInv: null,
      currentInv: null,
      unit: null,
      lfSiteSn: null,
      trainNb: null,
    },
    params,
  )
  return (
    <Page buttons={<Save store="Lm" form={form} place={params} moving="currentInv" />}>
      <LinePickRow label="所属产线" {...form.choice('lineId')} closes />
      <TextRow label="物料名称" {...form.text('materialName')} />
      <TextRow label="物料编号" {...form.text('materialNb')} />
      <TextRow label="库存单位" {...form.text('unit')} />
      <TextRow label="配送站点" numeric {...form.text('lfSiteSn')} />
      <TextRow label="配送车代号" {...form.text('trainNb')} />
      <TextRow label="最大库存" numeric {...form.text('maxInv')} />
      <TextRow label="安全库存" numeric {...form.text('safeInv')} />
      <TextRow label="当前库存" numeric {...form.text('currentInv')} />
    </Page>
  )
}

export function PutTjWh({ params }: ScreenProps<'PutTjWh'>) {
  // The states are normalised first so that they can match a radio choice. The `params &&` guard
  // keeps undefined as it is; without it, adding a tool would fail on reading `funcStatus`.
  const form = useForm(
    putTjInventory,
    { id: null, locationNb: null, materialName: null, materialNb: null, funcStatus: null, locaStatus: null },
    params && { ...params, funcStatus: toolState(params.funcStatus), locaStatus: toolState(params.locaStatus) },
  )
  // A tool has no stock figure, so its place is what moves. `place` gets the untouched params, so
  // the shown value is the one the record came with and not the result of toolState.
  return (
    <Page buttons={<Save store="Tj" form={form} place={params} moving="locaStatus" success="保存成功！" />}>
      <TextRow label="库位代号" {...form.text('locationNb')} />
      <TextRow label="工装（夹具）名称" {...form.text('materialName')} />
      <TextRow label="工装（夹具）编号" {...form.text('materialNb')} />
      <RadioRow label="功能状态" choices={choicesOf(toolConditions)} {...form.choice('funcStatus')} />
      <RadioRow label="位置状态" choices={choicesOf(toolPlaces)} {...form.choice('locaStatus')} />
    </Page>
  )
}
