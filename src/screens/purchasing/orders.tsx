/*
 * Lists purchase orders and shows one order with its QR code. The list keeps its search in the
 * purOrder filter, and the delivery radio row is worked out from that filter rather than held in
 * state of its own. Tapping a card passes the whole order as route params; the detail page draws
 * from those params and hands the same record on to PutPurchaseOrder for editing. The list reloads
 * on refreshPurMgn and also on return.
 */
import { StyleSheet, View } from 'react-native'
import { ActionBand } from '../../components/ActionBand'
import { CardActions } from '../../components/cards/CardActions'
import { Cell, InfoRow, Page, PagedList, RadioRow, Row, TextRow, useEditButton, useFilter } from '../../components/kit'
import { QrCode } from '../../components/QrCode'
import { screen } from '../../components/screen'
import { colors, sizes } from '../../components/theme'
import { writeCode } from '../../records/codes'
import { choicesOf, labelOf } from '../../records/fields'
import { paymentStatusesInDetail, paymentStatusesInFilter, purchaseOrderStatuses } from '../../records/purchasing'
import { formatDateMinute } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { OrderCard } from './shared'

/** What has come of an order: nothing, not everything, everything. */
const deliveries = [
  { label: '未收货', value: 'STATUS$eq', status: 0 },
  { label: '未完成', value: 'STATUS$le', status: 3 },
  { label: '已完成', value: 'STATUS$ge', status: 4 },
] as const

/**
 * The list hands open to its head for the 订单检索 button, so this page holds no state for whether the
 * search is showing.
 */
export function PurMgn() {
  const filter = useFilter('purOrder')
  // The selected radio is the first delivery whose key has a value in the filter. The test is
  // against null and not for truth, because 未收货 stores 0: with STATUS$eq at 0 this gives
  // 'STATUS$eq', and with none of the three keys set it gives undefined, so no choice is marked.
  const delivery = deliveries.find(({ value }) => filter.values[value] != null)?.value
  const choose = (key: (typeof deliveries)[number]['value']) => {
    // The radio row reports the filter key, and the number to compare with is looked up here:
    // 'STATUS$le' leads to 3, 'STATUS$ge' to 4.
    const status = deliveries.find(({ value }) => value === key)?.status
    // The three choices use three different keys, so the other two have to be emptied, or 未完成
    // after 已完成 could ask for at most 3 and at least 4 at once. The chosen key must come last,
    // since it overwrites its own null: 未完成 gives STATUS$eq null, STATUS$le 3, STATUS$ge null.
    filter.set({ STATUS$eq: null, STATUS$le: null, STATUS$ge: null, [key]: status })
  }
  return (
    <PagedList
      of="purOrder"
      rowHeight={120}
      reloadOn="refreshPurMgn"
      // the store receives what was ordered
      reloadOnReturn
      filter={filter}
      filterRows={
        <>
          <TextRow label="订单编号： " {...filter.text('PUR_ORDER_NB$eq')} />
          <TextRow label="供应商名称： " {...filter.text('SUPPLIER_NAME$like')} />
          <RadioRow label="交付状态： " choices={deliveries} value={delivery} onChange={choose} />
          <RadioRow
            label="付款状态： "
            choices={choicesOf(paymentStatusesInFilter)}
            {...filter.choice('PAYMENT_STATUS$eq')}
          />
        </>
      }
      head={({ open }) => (
        <>
          <ActionBand
            actions={[
              { glyph: 'folder', label: '供应信息', onPress: () => navigate('Qcccd') },
              { glyph: 'cart', label: '采购需求', onPress: () => navigate('PurDemand') },
              { glyph: 'building', label: '供应商', onPress: () => navigate('SupplierMgn') },
            ]}
          />
          <View style={styles.actions}>
            <CardActions
              actions={[
                { title: '订单检索', onPress: open },
                { title: '新增订单', onPress: () => navigate('PutPurchaseOrder') },
              ]}
            />
          </View>
        </>
      )}
    >
      {order => (
        <OrderCard
          partner={order.supplierName}
          order={order}
          volume={order.purAmount || ''}
          number={order.purOrderNb}
          onPress={() => navigate('PurOrderDetail', order)}
        >
          <Cell label="到货日期">{formatDateMinute(order.arriveDate)}</Cell>
        </OrderCard>
      )}
    </PagedList>
  )
}

/** The store scans the code when the goods come. */
export function PurOrderDetail({ params: order }: ScreenProps<'PurOrderDetail'>) {
  // The code carries the ordered amount under the name deliveryAmount, next to the order number;
  // the rows below still read order.purAmount.
  const { purOrderNb, purAmount: deliveryAmount } = order
  useEditButton(() => navigate('PutPurchaseOrder', order))
  // An amount or price of 0 is shown as blank, while the stored and returned quantities fall back
  // to 0. The code size is worked out once, when the module loads: a screen 390 wide gives 290,
  // one 1200 wide stops at 340.
  return (
    <Page>
      <Row label="订单二维码： " stacked>
        <View style={styles.code}>
          <QrCode text={writeCode('purchaseOrder', { purOrderNb, deliveryAmount })} size={codeSize} />
        </View>
      </Row>
      <InfoRow label="订单编号： ">{purOrderNb}</InfoRow>
      <InfoRow label="供应商名称： ">{order.supplierName}</InfoRow>
      <InfoRow label="物料名称： ">{order.materialName}</InfoRow>
      <InfoRow label="物料编码： ">{order.materialNb}</InfoRow>
      <InfoRow label="订购数量： ">
        {order.purAmount || ''} 单位：{order.unit || '暂无单位'}
      </InfoRow>
      <InfoRow label="单位价格" unit=" 元">
        {order.unitPrice || ''}
      </InfoRow>
      <InfoRow label="交付日期： ">{formatDateMinute(order.arriveDate)}</InfoRow>
      <InfoRow label="交付状态： ">{labelOf(purchaseOrderStatuses, order.status, '状态不明')}</InfoRow>
      <InfoRow label="入库数量： ">{order.depositAmount || 0}</InfoRow>
      <InfoRow label="退货数量： ">{order.returnAmount || 0}</InfoRow>
      <InfoRow label="付款状态： ">{labelOf(paymentStatusesInDetail, order.paymentStatus, '未知')}</InfoRow>
    </Page>
  )
}

/** As wide as a phone allows, and no wider in a browser's window. */
const codeSize = Math.min(screen.width - 100, 340)

const styles = StyleSheet.create({
  actions: { backgroundColor: colors.card, borderBottomWidth: sizes.hairline, borderColor: colors.line },
  code: { flex: 1, alignItems: 'center', paddingBottom: sizes.gap },
})
