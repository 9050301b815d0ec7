/*
 * Lists customers, shows one in detail and edits or adds one. The row chosen in the list travels
 * as navigation params to the detail screen, and from there on to the edit form or to a new order.
 * Adding and editing share one form, which differs only in whether it is given a customer. Saving
 * refreshes the list through 'refreshCustomer' and returns to it.
 */
import { Button } from '../../components/Button'
import { ContactCard } from '../../components/cards/ContactCard'
import {
  ClockRow,
  InfoRow,
  Page,
  PagedList,
  SaveButton,
  SearchBar,
  TextRow,
  useAddButton,
  useEditButton,
  useFilter,
  useForm,
} from '../../components/kit'
import { numberOf } from '../../records/fields'
import { secondsToTime } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putCustomer } from '../../services/operations/planning'

export function CustomerMgn() {
  // The search bar writes into the same filter that the list queries with, and the search callback
  // handed to the head applies it.
  const filter = useFilter('customer')
  // Opens the form without params, which makes it an empty one for a new customer.
  useAddButton(() => navigate('PutCustomer'))
  return (
    <PagedList
      of="customer"
      rowHeight={100}
      reloadOn="refreshCustomer"
      filter={filter}
      head={({ search }) => (
        <SearchBar placeholder="客户名称" {...filter.text('CUSTOMER_NAME$like')} onSearch={search} />
      )}
    >
      {customer => (
        <ContactCard
          company={customer.customerName}
          person={customer.purchasor}
          mobile={customer.customerPhoneNb}
          email={customer.customerEmail}
          address={customer.customerAddress}
          onPress={() => navigate('CustomerDetail', customer)}
        />
      )}
    </PagedList>
  )
}

/**
 * Label and field name of each transport time in minutes, used by both the detail screen and the
 * form, so a new entry appears in both. The const assertion keeps the field names literal, so they
 * can index a customer and name a form field; each new one also needs a start value in the form.
 */
const transports = [
  ['空运时长：', 'airSlt'],
  ['铁运时长：', 'trainSlt'],
  ['陆运时长：', 'truckSlt'],
  ['水运时长：', 'seaSlt'],
] as const

/**
 * Takes seconds since midnight: 30600 is half past eight. 0 is the start value in the form, so it
 * gives an empty text, as a missing time does, and not midnight.
 */
const clock = (time: unknown) => {
  const seconds = numberOf(time)
  return seconds ? secondsToTime(seconds) : ''
}

export function CustomerDetail({ params: customer }: ScreenProps<'CustomerDetail'>) {
  // Passes the customer on, so the form opens filled in. The order button hands over the same row.
  useEditButton(() => navigate('PutCustomer', customer))
  return (
    <Page buttons={<Button title="创建订单信息" onPress={() => navigate('CreatOrder', customer)} />}>
      <InfoRow label="中文全称：">{customer.customerName}</InfoRow>
      <InfoRow label="中文简称：">{customer.customerSname}</InfoRow>
      <InfoRow label="英文全称：">{customer.customerEname}</InfoRow>
      <InfoRow label="公司地址：">{customer.customerAddress}</InfoRow>
      <InfoRow label="采购人员：">{customer.purchasor}</InfoRow>
      <InfoRow label="采购电话：">{customer.customerPhoneNb}</InfoRow>
      <InfoRow label="采购邮箱：">{customer.customerEmail}</InfoRow>
      {transports.map(([label, field]) => (
        <InfoRow key={field} label={label}>
          {customer[field] || ''}分钟
        </InfoRow>
      ))}
      <InfoRow label="最晚发货：">{clock(customer.maxFixedSheepTime)}</InfoRow>
      <InfoRow label="最早发货：">{clock(customer.minFixedSheepTime)}</InfoRow>
      <InfoRow label="交易币种：">{customer.currency}</InfoRow>
      <InfoRow label="付款协议：">{customer.payAgreement}</InfoRow>
    </Page>
  )
}

export function PutCustomer({ params }: ScreenProps<'PutCustomer'>) {
  // The second argument holds the start values of a new customer, the third the customer to edit,
  // undefined when adding. The id has no row on the screen but is listed, as it belongs to what
  // the form holds. Both clock times start at 0, which the detail screen shows as empty.
  const form = useForm(
    putCustomer,
    {
      customerName: null,
      customerEname: null,
      customerSname: null,
      airSlt: null,
      trainSlt: null,
      truckSlt: null,
      seaSlt: null,
      minFixedSheepTime: 0,
      maxFixedSheepTime: 0,
      currency: null,
      payAgreement: null,
      customerAddress: null,
      purchasor: null,
      customerEmail: null,
      customerPhoneNb: null,
      id: null,
    },
    params,
  )
  // Leaves for the list instead of going one step back: after an edit that step would be the
  // detail screen, whose params still hold the customer as it was before the save.
  return (
    <Page
      buttons={
        <SaveButton
          title="保存"
          save={form.save}
          refreshes="refreshCustomer"
          failure="发送失败，请重新尝试！"
          leave={() => navigate('CustomerMgn')}
        />
      }
    >
      <TextRow label="中文全称：" {...form.text('customerName')} />
      <TextRow label="英文全称：" {...form.text('customerEname')} />
      <TextRow label="中文简称：" {...form.text('customerSname')} />
      <TextRow label="采购负责人：" {...form.text('purchasor')} />
      <TextRow label="客户电话" keyboardType="phone-pad" {...form.text('customerPhoneNb')} />
      <TextRow label="客户邮箱：" keyboardType="email-address" {...form.text('customerEmail')} />
      {transports.map(([label, field]) => (
        <TextRow key={field} label={label} numeric unit="分钟" {...form.text(field)} />
      ))}
      <ClockRow label="最早发货时间：" {...form.choice('minFixedSheepTime')} />
      <ClockRow label="最晚发货时间：" {...form.choice('maxFixedSheepTime')} />
      <TextRow label="交易币种：" {...form.text('currency')} />
      <TextRow label="付款协议：" {...form.text('payAgreement')} />
      <TextRow label="客户地址：" {...form.text('customerAddress')} />
    </Page>
  )
}
