/*
 * Shows one stock location per screen, built from the record that arrives as navigation params,
 * with no fetch of it here. Each screen picks its rows and gives a shared frame the store code,
 * the code type and the delete operation. The frame adds the edit button, the delete button and
 * the link to the QR code screen. Delete announces `refresh` plus store plus `Wh`, the same name
 * that the store's list reloads on, so the two must stay equal.
 */
import type { ReactNode } from 'react'
import { CodeLink, DeleteButton, InfoRow, LineInfoRow, Page, useEditButton } from '../../components/kit'
import { labelOf, type Id } from '../../records/fields'
import {
  replenishStrategies,
  toolConditions,
  toolPlaces,
  toolState,
  type LineStock,
  type StockLocation,
  type ToolLocation,
} from '../../records/warehouse'
import type { Answer } from '../../services/api'
import { navigate, type ScreenProps } from '../../services/navigation'
import { removeSpare } from '../../services/operations/equipment'
import {
  removeFgInventory,
  removeLrs,
  removeRbInventory,
  removeRmInventory,
  removeSpInventory,
  removeTjInventory,
} from '../../services/operations/warehouse'

/**
 * The intersection lets the shared frame read `locationNb` and `lfSiteSn` from one value without
 * narrowing by store. The type thus promises more fields than a given store's screen uses.
 */
type Location = StockLocation & LineStock & ToolLocation

interface Props {
  /**
   * Spliced into the form route and the refresh name, so 'Lm' leads to PutLmWh and refreshLmWh.
   */
  store: 'Fp' | 'Sp' | 'Rm' | 'Rb' | 'Cs' | 'Lm' | 'Tj'
  location: Location
  /** The kind of code that is printed for the store's locations. */
  qrcodeType: number
  /**
   * The record is addressed by its id alone, written as an equality condition.
   */
  remove: (key: { ID$eq: Id }) => Promise<Answer | undefined>
  children: ReactNode
}

/**
 * The rows come in as children and are drawn above the code link, in the order in which a screen
 * writes them.
 */
function LocationDetail({ store, location, qrcodeType, remove, children }: Props) {
  // The whole record goes along, because the form takes its starting values from it and also uses
  // it to tell which stock figure was on display before the edit.
  useEditButton(() => navigate(`Put${store}Wh`, location))
  const { materialName, materialNb, locationNb, lineId, maxInventory, lfSiteSn, maxInv } = location
  // The code screen takes one set of names, so line-side stock is renamed to fit: `lfSiteSn` 12
  // and `maxInv` 200 become `locationNb` 12 and `maxInventory` 200. Its `lineId` is left out,
  // while the other stores pass theirs.
  const place = store === 'Lm' ? { locationNb: lfSiteSn, maxInventory: maxInv } : { locationNb, lineId, maxInventory }
  return (
    <Page buttons={<DeleteButton record={location} remove={remove} refreshes={`refresh${store}Wh`} />}>
      {children}
      <CodeLink onPress={() => navigate('GenQRCodeStock', { materialName, materialNb, qrcodeType, ...place })} />
    </Page>
  )
}

/**
 * The goods' name, number and unit for stores that show the three together. Line-side stock puts
 * its stop and train between them, and tools have labels of their own, so both write their rows
 * out.
 */
const Material = ({ location }: { location: StockLocation }) => (
  <>
    <InfoRow label="产品名称">{location.materialName}</InfoRow>
    <InfoRow label="产品编号">{location.materialNb}</InfoRow>
    <InfoRow label="库存单位">{location.unit}</InfoRow>
  </>
)

/**
 * Fixed order of maximum, safety and current stock. A store that needs another order or label
 * writes its own rows, as SpWhDetail and RbWhDetail do.
 */
const Amounts = ({ location }: { location: StockLocation }) => (
  <>
    <InfoRow label="最大库存">{location.maxInventory}</InfoRow>
    <InfoRow label="安全库存">{location.safeInventory}</InfoRow>
    <InfoRow label="当前库存">{location.currentInventory}</InfoRow>
  </>
)

/**
 * Number() makes the text '1' and the number 1 both pick entry 1; anything else, including null
 * (0) and undefined (NaN), picks entry 0. A period of 0 shows as 0分钟, since `??` replaces only
 * null and undefined, and a missing period leaves just the unit.
 */
const Replenishment = ({ location }: { location: StockLocation }) => (
  <>
    <InfoRow label="补货策略">{replenishStrategies[Number(location.replenishStrategy) === 1 ? 1 : 0]}</InfoRow>
    <InfoRow label="补货周期">{location.replenishLt ?? ''}分钟</InfoRow>
  </>
)

export const FpWhDetail = ({ params: location }: ScreenProps<'FpWhDetail'>) => (
  <LocationDetail store="Fp" location={location} qrcodeType={2} remove={removeFgInventory}>
    <InfoRow label="库位名称">{location.locationNb}</InfoRow>
    <InfoRow label="所属产线">{location.lineName}</InfoRow>
    <Material location={location} />
    <Amounts location={location} />
    <Replenishment location={location} />
  </LocationDetail>
)

/**
 * Lists current, safety and maximum stock in that order and adds the batch size, so Amounts is not
 * used here.
 */
export const SpWhDetail = ({ params: location }: ScreenProps<'SpWhDetail'>) => (
  <LocationDetail store="Sp" location={location} qrcodeType={3} remove={removeSpInventory}>
    <InfoRow label="库位名称">{location.locationNb}</InfoRow>
    <InfoRow label="所属名称">{location.lineName}</InfoRow>
    <Material location={location} />
    <InfoRow label="当前库存">{location.currentInventory}</InfoRow>
    <InfoRow label="安全库存">{location.safeInventory}</InfoRow>
    <InfoRow label="最大库存">{location.maxInventory}</InfoRow>
    <InfoRow label="补货批量">{location.bbbCount}</InfoRow>
    <Replenishment location={location} />
  </LocationDetail>
)

export const RmWhDetail = ({ params: location }: ScreenProps<'RmWhDetail'>) => (
  <LocationDetail store="Rm" location={location} qrcodeType={4} remove={removeRmInventory}>
    <InfoRow label="库位名称">{location.locationNb}</InfoRow>
    <InfoRow label="供应厂家">{location.supplierName}</InfoRow>
    <Material location={location} />
    <Amounts location={location} />
    <Replenishment location={location} />
  </LocationDetail>
)

/**
 * `safeInventory` is labelled as a warning level for this store, and there are no replenishment
 * rows, matching PutRbWh, whose form lacks those two fields.
 */
export const RbWhDetail = ({ params: location }: ScreenProps<'RbWhDetail'>) => (
  <LocationDetail store="Rb" location={location} qrcodeType={7} remove={removeRbInventory}>
    <InfoRow label="库位名称">{location.locationNb}</InfoRow>
    <Material location={location} />
    <InfoRow label="最大库存">{location.maxInventory}</InfoRow>
    <InfoRow label="预警库存">{location.safeInventory}</InfoRow>
    <InfoRow label="当前库存">{location.currentInventory}</InfoRow>
  </LocationDetail>
)

export const CsWhDetail = ({ params: location }: ScreenProps<'CsWhDetail'>) => (
  <LocationDetail store="Cs" location={location} qrcodeType={5} remove={removeSpare}>
    <InfoRow label="库位名称">{location.locationNb}</InfoRow>
    <Material location={location} />
    <Amounts location={location} />
    <Replenishment location={location} />
  </LocationDetail>
)

/**
 * The line is given by id and its name resolved by the row component, so the screen does not
 * depend on a `lineName` in the params. Amounts cannot be used, as this record names its figures
 * `maxInv`, `safeInv` and `currentInv`.
 */
export const LmWhDetail = ({ params: stock }: ScreenProps<'LmWhDetail'>) => (
  <LocationDetail store="Lm" location={stock} qrcodeType={6} remove={removeLrs}>
    <LineInfoRow label="所属产线" id={stock.lineId} />
    <InfoRow label="产品名称">{stock.materialName}</InfoRow>
    <InfoRow label="产品编号">{stock.materialNb}</InfoRow>
    <InfoRow label="配送站点">{stock.lfSiteSn}</InfoRow>
    <InfoRow label="线路代号">{stock.trainNb}</InfoRow>
    <InfoRow label="库存单位">{stock.unit}</InfoRow>
    <InfoRow label="最大库存">{stock.maxInv}</InfoRow>
    <InfoRow label="安全库存">{stock.safeInv}</InfoRow>
    <InfoRow label="当前库存">{stock.currentInv}</InfoRow>
  </LocationDetail>
)

/**
 * Both states pass through toolState before they are labelled, just as PutTjWh does before filling
 * its radio rows, so the two screens interpret a stored value alike.
 */
export const TjWhDetail = ({ params: tool }: ScreenProps<'TjWhDetail'>) => (
  <LocationDetail store="Tj" location={tool} qrcodeType={12} remove={removeTjInventory}>
    <InfoRow label="库位名称">{tool.locationNb}</InfoRow>
    <InfoRow label="工装（夹具）名称">{tool.materialName}</InfoRow>
    <InfoRow label="工装（夹具）编号">{tool.materialNb}</InfoRow>
    <InfoRow label="功能状态">{labelOf(toolConditions, toolState(tool.funcStatus), '维修中')}</InfoRow>
    <InfoRow label="位置状态">{labelOf(toolPlaces, toolState(tool.locaStatus), '外送')}</InfoRow>
  </LocationDetail>
)
