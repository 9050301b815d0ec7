import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { BottomBar, Button } from '../../components/Button'
import {
  CardList,
  Cell,
  DateRow,
  InfoRow,
  LoadedChoices,
  Page,
  PanelRow,
  RadioRow,
  RecordCard,
  SaveButton,
  TextRow,
  useFields,
  useRows,
} from '../../components/kit'
import { useReturn } from '../../components/screenContext'
import { useNow } from '../../components/useNow'
import { choicesOf, labelOf, numberOf, sameId, type Draft, type Id } from '../../records/fields'
import {
  inspectionKinds,
  paymentStatuses,
  type PurchaseDemand,
  type PurchaseOrder,
  type SupplyOffer,
} from '../../records/purchasing'
import { endOfDay, formatDateClock } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { queryPurDemand, queryQcccd } from '../../services/operations/purchasing'
import { showToast } from '../../services/toast'
import { orderFor } from './amounts'
import { CodeRow } from './shared'
import { atPrice, faultOf, orderDemands } from './saveOrder'

const open = {
  STATUS$eq: 0,
  MATERIAL_NB$orderBy: 'ASC',
  DEADLINE$orderby: 'ASC',
  limit$last: 'limit 20',
} as const

/** What the plant needs and nobody has ordered yet. One order can meet several demands of a material. */
export function PurDemand() {
  const demands = useRows(queryPurDemand, open, 'refreshPurDemand')
  const [chosen, setChosen] = useState<readonly (Id | null | undefined)[]>([])
  useReturn(() => void (demands.busy || demands.load()))
  // in the order in which they were tapped; what somebody else has ordered meanwhile is gone
  const selected = chosen.flatMap(id => demands.rows.filter(demand => sameId(demand.id, id)))
  const toggle = (demand: PurchaseDemand) => {
    const ids = selected.map(({ id }) => id)
    if (selected.includes(demand)) setChosen(ids.filter(id => id !== demand.id))
    else if (selected.length && selected[0].materialNb !== demand.materialNb) showToast('不能合并处理两种不同的物料！')
    else setChosen([...ids, demand.id])
  }
  return (
    <View style={styles.page}>
      <CardList {...demands} empty="暂无采购需求">
        {demand => (
          <RecordCard color={selected.includes(demand) ? 'pink' : undefined} onPress={() => toggle(demand)}>
            <Cell label="物料名称">{demand.materialName}</Cell>
            <Cell label="物料编号">{demand.materialNb}</Cell>
            <Cell label="需求数量">{demand.volume}</Cell>
            <Cell label="到货日期">{formatDateClock(demand.deadline)}</Cell>
          </RecordCard>
        )}
      </CardList>
      <BottomBar>
        <Button
          title={`批量处理（ 已选择${selected.length}项 ）`}
          disabled={!selected.length}
          onPress={() => navigate('PutPurDemand', { arr: selected })}
        />
      </BottomBar>
    </View>
  )
}

const offerText = (offer: SupplyOffer) =>
  `${offer.supplierName ?? ''} ${offer.supplyClass ?? ''}级 价格${offer.unitPrice ?? ''}元/${offer.unit ?? ''} ` +
  `交期${offer.leadTime ?? ''}小时 ${labelOf(inspectionKinds, offer.insExempted)}`

const byPrice = (a: SupplyOffer, b: SupplyOffer) =>
  (numberOf(a.unitPrice) ?? Infinity) - (numberOf(b.unitPrice) ?? Infinity) || 0

export function PutPurDemand({ params }: ScreenProps<'PutPurDemand'>) {
  const demands = params.arr ?? []
  const [{ deadline, ...material }] = useState(() => orderFor(demands))
  const { materialName, materialNb, purAmount, unit } = material
  const offers = useRows(queryQcccd, { MATERIAL_NB: materialNb, current_page: 1, size_page: 10 }, 'refreshQcccd')
  const [offer, setOffer] = useState<SupplyOffer>()
  const form = useFields<Draft<PurchaseOrder>>({
    supplierName: null,
    purOrderNb: null,
    arriveDate: deadline,
    unitPrice: null,
    insExempted: 0,
    paymentStatus: 0,
  })
  const pick = (next: SupplyOffer) => {
    const { supplierName, unitPrice, insExempted } = next
    setOffer(next)
    form.set({ supplierName, unitPrice, insExempted: insExempted ?? 0 })
  }
  const save = () => {
    const order = { ...form.values, ...material, status: 0 }
    return (
      faultOf(order) ??
      orderDemands(
        demands.map(({ id }) => id!),
        order,
        offer && atPrice(offer, order.unitPrice),
      )
    )
  }
  const now = useNow()
  return (
    <Page
      buttons={
        <SaveButton
          title="提交订单"
          save={save}
          // a price may have changed
          refreshes={['refreshPurDemand', 'refreshPurMgn', 'refreshQcccd']}
          failure="保存失败，请重新发送！"
          leave={() => navigate('PurDemand')}
        />
      }
    >
      <InfoRow label="物料名称：">{materialName}</InfoRow>
      <InfoRow label="物料编号: ">{materialNb}</InfoRow>
      <InfoRow label="订购数量： ">
        {purAmount}
        {unit || '暂无'}
      </InfoRow>
      <PanelRow label="供应商全称： " unchosen="请选择" chosen={form.values.supplierName}>
        {close => (
          <LoadedChoices
            from={offers}
            choices={[...offers.rows].sort(byPrice).map(each => ({ label: offerText(each), value: each }))}
            value={offer}
            onChange={next => {
              pick(next)
              close()
            }}
            empty="暂无供应信息"
          />
        )}
      </PanelRow>
      <TextRow label="采购单价： " numeric unit={`元/${unit || 'PCS'}`} {...form.text('unitPrice')} />
      <DateRow
        label="到货时间： "
        mode="datetime"
        unchosen="请选择"
        // once it is too late, any later day is better than none
        latest={deadline && deadline > now ? endOfDay(deadline) : undefined}
        value={form.values.arriveDate}
        onChange={moment => form.set({ arriveDate: moment.getTime() })}
      />
      <CodeRow
        label="是否免检： "
        labels={inspectionKinds}
        isFixed={offer?.insExempted != null}
        {...form.choice('insExempted')}
      />
      <TextRow label="订单编号：" placeholder="请输入订单编号" {...form.text('purOrderNb')} />
      <RadioRow
        label="付款状态： "
        choices={choicesOf(paymentStatuses)}
        value={form.values.paymentStatus as number}
        onChange={paymentStatus => form.set({ paymentStatus })}
      />
    </Page>
  )
}

const styles = StyleSheet.create({ page: { flex: 1 } })
