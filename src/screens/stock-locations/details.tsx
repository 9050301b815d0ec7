import type { ReactNode } from 'react'
import { CodeLink, DeleteButton, InfoRow, Page, useEditButton } from '../../components/records'

import type { Id } from '../../records/fields'
import {
  replenishStrategies,
  toolConditions,
  toolPlaces,
  type LineStock,
  type StockLocation,
  type ToolLocation,
} from '../../records/warehouse'
import type { Answer } from '../../services/families'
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

type Location = StockLocation & LineStock & ToolLocation
type Field = Exclude<keyof Location, 'id' | 'lineId' | 'supplierId' | 'lpSiteSn' | 'gmtCreat' | 'gmtModified'>

const labels: Record<Field, string> = {
  locationNb: '库位名称',
  lineName: '所属产线',
  supplierName: '供应厂家',
  materialName: '产品名称',
  materialNb: '产品编号',
  unit: '库存单位',
  maxInventory: '最大库存',
  safeInventory: '安全库存',
  currentInventory: '当前库存',
  bbbCount: '补货批量',
  replenishStrategy: '补货策略',
  replenishLt: '补货周期',
  lfSiteSn: '配送站点',
  trainNb: '线路代号',
  maxInv: '最大库存',
  safeInv: '安全库存',
  currentInv: '当前库存',
  funcStatus: '功能状态',
  locaStatus: '位置状态',
}

const shown = (location: Location, field: Field): ReactNode => {
  switch (field) {
    case 'replenishStrategy':
      return replenishStrategies[Number(location.replenishStrategy) === 1 ? 1 : 0]
    case 'replenishLt':
      return `${location.replenishLt ?? ''}分钟`
    case 'funcStatus':
      return toolConditions[location.funcStatus ?? 3] ?? toolConditions[3]
    case 'locaStatus':
      return toolPlaces[location.locaStatus ?? 3] ?? toolPlaces[3]
    default:
      return location[field]
  }
}

interface Props {
  store: 'Fp' | 'Sp' | 'Rm' | 'Rb' | 'Cs' | 'Lm' | 'Tj'
  location: Location
  /** The kind of code that is printed for the store's locations. */
  qrcodeType: number
  remove: (key: { ID$eq: Id }) => Promise<Answer | undefined>
  fields: Field[]
  /** Where the store calls a field by another name. */
  names?: Partial<Record<Field, string>>
}

function LocationDetail({ store, location, qrcodeType, remove, fields, names }: Props) {
  useEditButton(() => navigate(`Put${store}Wh`, location))
  const { materialName, materialNb, locationNb, lineId, maxInventory } = location
  return (
    <Page buttons={<DeleteButton id={location.id} remove={remove} refreshes={`refresh${store}Wh`} />}>
      {fields.map(field => (
        <InfoRow key={field} label={names?.[field] ?? labels[field]}>
          {shown(location, field)}
        </InfoRow>
      ))}
      <CodeLink
        onPress={() =>
          navigate('GenQRCodeStock', {
            materialName,
            materialNb,
            qrcodeType,
            ...(store === 'Lm'
              ? { locationNb: location.lfSiteSn, maxInventory: location.maxInv }
              : { locationNb, lineId, maxInventory }),
          })
        }
      />
    </Page>
  )
}

export const FpWhDetail = ({ params }: ScreenProps<'FpWhDetail'>) => (
  <LocationDetail
    store="Fp"
    location={params}
    qrcodeType={2}
    remove={removeFgInventory}
    fields={[
      'locationNb',
      'lineName',
      'materialName',
      'materialNb',
      'unit',
      'maxInventory',
      'safeInventory',
      'currentInventory',
      'replenishStrategy',
      'replenishLt',
    ]}
  />
)

export const SpWhDetail = ({ params }: ScreenProps<'SpWhDetail'>) => (
  <LocationDetail
    store="Sp"
    location={params}
    qrcodeType={3}
    remove={removeSpInventory}
    names={{ lineName: '所属名称' }}
    fields={[
      'locationNb',
      'lineName',
      'materialName',
      'materialNb',
      'unit',
      'currentInventory',
      'safeInventory',
      'maxInventory',
      'bbbCount',
      'replenishStrategy',
      'replenishLt',
    ]}
  />
)

export const RmWhDetail = ({ params }: ScreenProps<'RmWhDetail'>) => (
  <LocationDetail
    store="Rm"
    location={params}
    qrcodeType={4}
    remove={removeRmInventory}
    fields={[
      'locationNb',
      'supplierName',
      'materialName',
      'materialNb',
      'unit',
      'maxInventory',
      'safeInventory',
      'currentInventory',
      'replenishStrategy',
      'replenishLt',
    ]}
  />
)

export const RbWhDetail = ({ params }: ScreenProps<'RbWhDetail'>) => (
  <LocationDetail
    store="Rb"
    location={params}
    qrcodeType={7}
    remove={removeRbInventory}
    names={{ safeInventory: '预警库存' }}
    fields={['locationNb', 'materialName', 'materialNb', 'unit', 'maxInventory', 'safeInventory', 'currentInventory']}
  />
)

export const CsWhDetail = ({ params }: ScreenProps<'CsWhDetail'>) => (
  <LocationDetail
    store="Cs"
    location={params}
    qrcodeType={5}
    remove={removeSpare}
    fields={[
      'locationNb',
      'materialName',
      'materialNb',
      'unit',
      'maxInventory',
      'safeInventory',
      'currentInventory',
      'replenishStrategy',
      'replenishLt',
    ]}
  />
)

export const LmWhDetail = ({ params }: ScreenProps<'LmWhDetail'>) => (
  <LocationDetail
    store="Lm"
    location={params}
    qrcodeType={6}
    remove={removeLrs}
    fields={[
      'lineName',
      'materialName',
      'materialNb',
      'lfSiteSn',
      'trainNb',
      'unit',
      'maxInv',
      'safeInv',
      'currentInv',
    ]}
  />
)

export const TjWhDetail = ({ params }: ScreenProps<'TjWhDetail'>) => (
  <LocationDetail
    store="Tj"
    location={params}
    qrcodeType={12}
    remove={removeTjInventory}
    names={{ materialName: '工装（夹具）名称', materialNb: '工装（夹具）编号' }}
    fields={['locationNb', 'materialName', 'materialNb', 'funcStatus', 'locaStatus']}
  />
)
