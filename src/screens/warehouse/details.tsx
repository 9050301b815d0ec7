import type { ReactNode } from 'react'
import { HeaderButton, useHeader } from '../../components/Header'
import { InfoRow, Page } from '../../components/kit'
import { labelOf } from '../../records/fields'
import { replenishStrategies, type StockLocation } from '../../records/warehouse'
import { navigate, type ScreenProps } from '../../services/navigation'
import { StockTake, useBooked, type StockTakeProps } from './StockTake'

const consumablesStrategies = ['按计划', '按库存'] as const

const Material = ({ place }: { place: StockLocation }) => (
  <>
    <InfoRow label="物料名称：">{place.materialName}</InfoRow>
    <InfoRow label="物料编码：">{place.materialNb}</InfoRow>
  </>
)

/** Limits that were never set show as nothing. */
const Limit = ({ label, children }: { label: string; children: number | null | undefined }) => (
  <InfoRow label={label}>{children || ''}</InfoRow>
)

const Stock = ({
  place,
  strategies = replenishStrategies,
}: {
  place: StockLocation
  strategies?: readonly string[]
}) => (
  <>
    <InfoRow label="当前库存：">{place.currentInventory || 0}</InfoRow>
    <InfoRow label="补货周期：">{place.replenishLt || 0} 分钟</InfoRow>
    <InfoRow label="补货策略：">{labelOf(strategies, place.replenishStrategy, '未知')}</InfoRow>
  </>
)

const Detail = ({ place, children, ...take }: StockTakeProps & { children: ReactNode }) => (
  <Page buttons={<StockTake place={place} {...take} />}>
    <InfoRow label="库位编号：">{place.locationNb}</InfoRow>
    {children}
  </Page>
)

function Made(props: StockTakeProps) {
  const place = useBooked(props.of, props.place)
  return (
    <Detail {...props} place={place}>
      <InfoRow label="产线名称：">{place.lineName}</InfoRow>
      <Material place={place} />
      <Limit label="最大库存：">{place.maxInventory}</Limit>
      <Limit label="安全库存：">{place.safeInventory}</Limit>
      <Stock place={place} />
    </Detail>
  )
}

const tryAgain = '操作失败，请重新尝试！'
export const FPDetail = ({ params }: ScreenProps<'FPDetail'>) => (
  <Made of="fgInventory" place={params} failureAsBooked={tryAgain} />
)
export const SPDetail = ({ params }: ScreenProps<'SPDetail'>) => (
  <Made of="spInventory" place={params} success="发送成功！" />
)

export function RBDetail({ params }: ScreenProps<'RBDetail'>) {
  const place = useBooked('rbInventory', params)
  return (
    <Detail of="rbInventory" place={place} failureAsBooked={tryAgain}>
      <Material place={place} />
      <Limit label="最大库存：">{place.maxInventory}</Limit>
      <Stock place={place} />
    </Detail>
  )
}

export function CSDetail({ params }: ScreenProps<'CSDetail'>) {
  const place = useBooked('spare', params)
  useHeader({ right: <HeaderButton label="申领" onPress={() => navigate('CSApply', place)} /> })
  return (
    <Detail
      of="spare"
      place={place}
      success="发送成功！"
      failure="操作失败，请重新发送"
      failureAsBooked="操作失败，请重新尝试"
    >
      <Material place={place} />
      <Limit label="安全库存：">{place.safeInventory}</Limit>
      <Limit label="最大库存：">{place.maxInventory}</Limit>
      <Stock place={place} strategies={consumablesStrategies} />
    </Detail>
  )
}

export function LmDetail({ params }: ScreenProps<'LmDetail'>) {
  const stock = useBooked('lrs', params)
  return (
    <Page buttons={<StockTake of="lrs" place={stock} />}>
      <InfoRow label="送料站点：">{stock.lfSiteSn}</InfoRow>
      <Material place={stock} />
      <Limit label="最大库存：">{stock.maxInv}</Limit>
      <Limit label="安全库存：">{stock.safeInv}</Limit>
      <InfoRow label="当前库存：">{stock.currentInv || 0}</InfoRow>
      <InfoRow label="送料线路：">{stock.trainNb || '暂无'}</InfoRow>
      <InfoRow label="取料站点：">{stock.lpSiteSn || '未知'}</InfoRow>
    </Page>
  )
}
