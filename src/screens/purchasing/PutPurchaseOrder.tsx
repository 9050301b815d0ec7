import { DateRow, InfoRow, Missing, Page, SaveButton, TextRow, useForm } from '../../components/kit'
import { useNow } from '../../components/useNow'
import { inspectionKinds, paymentStatuses, type PurchaseOrder } from '../../records/purchasing'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putPurOrder } from '../../services/operations/purchasing'
import { CodeRow } from './shared'
import { atPrice, faultOf } from './saveOrder'
import { useUnit } from './useUnit'

const blank = {
  id: null,
  supplierName: null,
  materialName: null,
  materialNb: null,
  purOrderNb: null,
  unitPrice: null,
  arriveDate: null,
  purAmount: null,
  insExempted: 0,
  paymentStatus: 0,
}

/** It may have been paid or delivered since it was opened. */
const shownOf = ({ paymentStatus, status, unitPrice, purAmount }: PurchaseOrder) => ({
  paymentStatus,
  status,
  unitPrice,
  purAmount,
})

const isGiven = (value: unknown) => value != null && value !== ''

/** An order by hand, on the terms of an offer, or one that is changed: what it brings along stays as it is. */
export function PutPurchaseOrder({ params: info }: ScreenProps<'PutPurchaseOrder'>) {
  const form = useForm(putPurOrder, blank, info)
  const { id, materialNb, unitPrice, arriveDate, purAmount, insExempted, paymentStatus } = form.values
  const { unit, stock, look, find } = useUnit(materialNb, info)
  const now = useNow()

  const save = async () => {
    const fault = faultOf(form.values)
    if (fault) return fault
    const more = await find('materialNb' in form.changes)
    if (!more) return undefined
    if (!id) return form.save({ ...more, status: 0 }, ...atPrice({ ...info, id: info?.offerId }, unitPrice))
    // orders of former times lack what decides about their inspection and payment
    const decided = {
      ...(insExempted == null && { insExempted: 0 }),
      ...(paymentStatus == null && { paymentStatus: 0 }),
    }
    return form.save({ ...more, ...decided }, shownOf(info!))
  }
  const text = (label: string, name: 'supplierName' | 'materialName' | 'materialNb' | 'purOrderNb') =>
    info?.[name] ? (
      <InfoRow label={label}>{info[name]}</InfoRow>
    ) : (
      <TextRow label={label} {...form.text(name)} onBlur={name === 'materialNb' ? look : undefined} />
    )
  return (
    <Page
      buttons={
        <SaveButton
          title="保存"
          disabled={![unitPrice, arriveDate, purAmount].every(isGiven)}
          save={save}
          refreshes="refreshPurMgn"
          failure="保存失败，请重新发送！"
          leave={() => navigate('PurMgn')}
        />
      }
    >
      {text('供应商全称： ', 'supplierName')}
      {text('物料名称：', 'materialName')}
      {text('物料编号: ', 'materialNb')}
      <Missing {...stock} />
      {text('订单编号：', 'purOrderNb')}
      <TextRow label="采购单价： " numeric unit={`元/${unit ?? '暂无数据'}`} {...form.text('unitPrice')} />
      <DateRow
        label="到货时间： "
        mode="datetime"
        unchosen="请选择..."
        earliest={new Date(now)}
        value={arriveDate}
        onChange={moment => form.set({ arriveDate: moment.getTime() })}
      />
      <TextRow label="订购数量： " numeric unit={unit ?? '暂无单位'} {...form.text('purAmount')} />
      <CodeRow
        label="是否免检： "
        labels={inspectionKinds}
        isFixed={isGiven(info?.insExempted)}
        {...form.choice('insExempted')}
        value={insExempted ?? 0}
      />
      <CodeRow
        label="付款状态： "
        labels={paymentStatuses}
        isFixed={isGiven(info?.paymentStatus)}
        {...form.choice('paymentStatus')}
        value={paymentStatus ?? 0}
      />
    </Page>
  )
}
