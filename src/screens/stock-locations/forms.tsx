import { useState } from 'react'
import {
  numbered,
  Page,
  PickRow,
  RadioRow,
  SaveButton,
  SearchRow,
  TextRow,
  useFields,
  useLines,
  type Fields,
} from '../../components/records'
import type { SparePart } from '../../records/equipment'
import type { Draft } from '../../records/fields'
import type { SupplyOffer } from '../../records/purchasing'
import {
  replenishStrategyChoices,
  toolConditions,
  toolPlaces,
  type LineStock,
  type StockLocation,
  type ToolLocation,
} from '../../records/warehouse'
import { succeeded } from '../../services/families'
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

type Form = Fields<Draft<StockLocation>>

/** The line whose products the location keeps. */
const LinePick = ({
  form,
  closes,
}: {
  form: Fields<Draft<Pick<StockLocation, 'lineId' | 'lineName'>>>
  closes?: boolean
}) => (
  <PickRow
    label="所属产线"
    title="所属产线： "
    chosen={form.values.lineName}
    choices={useLines().map(line => ({ label: line.lineName ?? '', value: line }))}
    onPick={({ lineId, lineName }) => form.set({ lineId, lineName })}
    empty="暂无产线信息"
    closes={closes}
  />
)

/** A product that some line makes; with `ofLine` only those of the chosen line. */
const ProductSearch = ({ form, ofLine }: { form: Form; ofLine?: boolean }) => (
  <SearchRow
    label="物料名称"
    chosen={form.values.materialName}
    placeholder="科目名称关键字"
    search={keyword =>
      queryProductLineInfo({ MATERIAL_NAME$like: keyword, ...(ofLine ? { LINE_ID$eq: form.values.lineId } : {}) })
    }
    caption={product => product.materialName ?? ''}
    onPick={({ materialName, materialNb }) => form.set({ materialName, materialNb })}
  />
)

type Replenished = Pick<StockLocation, 'replenishStrategy' | 'replenishLt'>

const Replenishment = ({ form }: { form: Fields<Draft<Replenished>> }) => (
  <>
    <RadioRow label="补货策略" choices={numbered(replenishStrategyChoices)} {...form.choice('replenishStrategy')} />
    <TextRow label="补货周期(分钟)" numeric {...form.text('replenishLt')} />
  </>
)

export function PutFpWh({ params }: ScreenProps<'PutFpWh'>) {
  const form = useFields<Draft<StockLocation>>(
    {
      id: null,
      lineId: null,
      lineName: null,
      locationNb: null,
      materialName: null,
      materialNb: null,
      maxInventory: null,
      currentInventory: null,
      safeInventory: null,
      replenishLt: null,
      replenishStrategy: null,
      unit: null,
    },
    params,
  )
  const save = () => putFgInventory(form.withoutUntouched('currentInventory'))
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshFpWh" thanks leave={() => navigate('FpWh')} />}>
      <TextRow label="库位代号" {...form.text('locationNb')} />
      <LinePick form={form} />
      <ProductSearch form={form} ofLine />
      <TextRow label="库存单位（必须与销售单位一致）" {...form.text('unit')} />
      <TextRow label="当前库存" numeric {...form.text('currentInventory')} />
      <TextRow label="最大库存" numeric {...form.text('maxInventory')} />
      <TextRow label="安全库存" numeric {...form.text('safeInventory')} />
      <Replenishment form={form} />
    </Page>
  )
}

export function PutSpWh({ params }: ScreenProps<'PutSpWh'>) {
  const form = useFields<Draft<StockLocation>>(
    {
      id: null,
      lineId: null,
      lineName: null,
      locationNb: null,
      bbbCount: null,
      materialName: null,
      materialNb: null,
      maxInventory: null,
      currentInventory: null,
      safeInventory: null,
      replenishLt: null,
      replenishStrategy: null,
      unit: null,
    },
    params,
  )
  const save = () => putSpInventory(form.withoutUntouched('currentInventory'))
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshSpWh" leave={() => navigate('SpWh')} />}>
      <TextRow label="库位代号" {...form.text('locationNb')} />
      <LinePick form={form} />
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
  const form = useFields<Draft<StockLocation>>(
    {
      id: null,
      locationNb: null,
      supplierName: null,
      supplierId: null,
      materialName: null,
      materialNb: null,
      maxInventory: null,
      currentInventory: null,
      safeInventory: null,
      replenishLt: null,
      replenishStrategy: null,
      unit: null,
    },
    params,
  )
  const [offers, setOffers] = useState<SupplyOffer[]>([])
  const findOffers = async () => {
    const answer = await queryQcccd({ MATERIAL_NB: form.values.materialNb, current_page: 1, size_page: 10 })
    if (succeeded(answer)) setOffers(answer?.page?.records ?? [])
  }
  const save = () => putRmInventory(form.withoutUntouched('currentInventory'))
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshRmWh" thanks leave={() => navigate('RmWh')} />}>
      <TextRow label="库位代号" {...form.text('locationNb')} />
      <TextRow label="物料名称" {...form.text('materialName')} />
      <TextRow label="物料编号" {...form.text('materialNb')} onEndEditing={findOffers} />
      <TextRow label="库存单位（必须与对应BOM单位一致）" {...form.text('unit')} />
      <PickRow
        label="供应厂家"
        chosen={form.values.supplierName}
        choices={offers.map(offer => ({ label: offer.supplierName ?? '', value: offer }))}
        onPick={({ supplierName, supplierId }) => form.set({ supplierName, supplierId })}
        empty="暂无供应信息"
      />
      <TextRow label="当前库存" numeric {...form.text('currentInventory')} />
      <TextRow label="最大库存" numeric {...form.text('maxInventory')} />
      <TextRow label="安全库存" numeric {...form.text('safeInventory')} />
      <Replenishment form={form} />
    </Page>
  )
}

export function PutRbWh({ params }: ScreenProps<'PutRbWh'>) {
  const form = useFields<Draft<StockLocation>>(
    {
      id: null,
      locationNb: null,
      materialName: null,
      materialNb: null,
      maxInventory: null,
      currentInventory: null,
      safeInventory: null,
      unit: null,
    },
    params,
  )
  const save = () => putRbInventory(form.withoutUntouched('currentInventory'))
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshRbWh" leave={() => navigate('RbWh')} />}>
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
  const form = useFields<Draft<SparePart>>(
    {
      id: null,
      locationNb: null,
      materialName: null,
      materialNb: null,
      maxInventory: null,
      safeInventory: null,
      currentInventory: null,
      replenishLt: null,
      replenishStrategy: null,
      unit: null,
    },
    params,
  )
  const save = () => putSpare(form.withoutUntouched('currentInventory'))
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshCsWh" thanks leave={() => navigate('CsWh')} />}>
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
  const form = useFields<Draft<LineStock & { lineName?: string | null }>>(
    {
      id: null,
      lineId: null,
      lineName: null,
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
  const save = () => {
    const { lineName: _, ...stock } = form.withoutUntouched('currentInv')
    return putLrs(stock)
  }
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshLmWh" leave={() => navigate('LmWh')} />}>
      <LinePick form={form} closes />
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
  const form = useFields<Draft<ToolLocation>>(
    { id: null, locationNb: null, materialName: null, materialNb: null, funcStatus: null, locaStatus: null },
    params,
  )
  // The lending desk moves tools while the form is open
  const save = () => putTjInventory(form.withoutUntouched('locaStatus'))
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshTjWh" thanks leave={() => navigate('TjWh')} />}>
      <TextRow label="库位代号" {...form.text('locationNb')} />
      <TextRow label="工装（夹具）名称" {...form.text('materialName')} />
      <TextRow label="工装（夹具）编号" {...form.text('materialNb')} />
      <RadioRow label="功能状态" choices={numbered(toolConditions.slice(1), 1)} {...form.choice('funcStatus')} />
      <RadioRow label="位置状态" choices={numbered(toolPlaces.slice(1), 1)} {...form.choice('locaStatus')} />
    </Page>
  )
}
