/*
 * Takes the data of an order, looks up its product and either saves it or hands it to planning.
 * Leaving a field looks up the typed material number, and the product found supplies the name and
 * unit. Saving and manual planning both store the entry first; automatic planning only checks it
 * and passes it on. startEntry has to run on mounting, before anything is saved.
 */
import { useEffect, useState } from 'react'
import { Text } from 'react-native'
import { ActionButton, DateRow, Page, RadioRow, TextRow, useFields, useRows } from '../../components/kit'
import { colors } from '../../components/theme'
import { readRows } from '../../models'
import type { ProductLineRecord } from '../../records/production'
import { succeeded } from '../../services/api'
import { navigate, type ScreenProps } from '../../services/navigation'
import { type OrderEntry, savedEntry, saveEntry, startEntry } from './orderEntry'
import { isPieces } from './schedule/capacity'
import { earliestStart, shipTime } from './schedule/orderDates'

/**
 * Each value is also the name of the customer's field that holds the duration for that way of
 * transport.
 */
const transports = [
  { label: '公路运输', value: 'truckSlt' },
  { label: '铁路运输', value: 'trainSlt' },
  { label: '空中运输', value: 'airSlt' },
  { label: '水路运输', value: 'seaSlt' },
] as const

const unknownProduct = '*该料号不存在*'
const red = (text: string) => <Text style={{ color: colors.red }}>{text}</Text>

/** Takes the order of one customer and, if wanted, leads on to its plan. */
export function CreatOrder({ params: customer }: ScreenProps<'CreatOrder'>) {
  useEffect(startEntry, [])
  // The form's touched object as it was at the last successful save. It is compared by identity,
  // so the save button is disabled only while the form still holds that same object.
  const [saved, setSaved] = useState<object>()
  // Read once, so the default arrival date does not move with each render.
  const [opened] = useState(Date.now)
  const form = useFields({
    orderNb: '',
    materialNb: '',
    volume: '',
    unitPrice: '',
    arriveDate: opened,
    transport: undefined as (typeof transports)[number]['value'] | undefined,
  })
  const { transport, arriveDate, ...typed } = form.values
  const { orderNb } = typed
  const minutes = Number((transport && customer[transport]) ?? 0)
  // The material number last looked up, which can lag behind the one being typed.
  const [asked, setAsked] = useState<string | null>(null)
  const { rows, busy, failed, load } = useRows('productLineInfo', { MATERIAL_NB$eq: asked })
  // Rows count only while they belong to the number in the field. Once it is edited, the old
  // product disappears and the two planning buttons are disabled until the new one is found.
  const isAsked = asked === (typed.materialNb || null)
  // Asking again for the same number does something only after a failure, when it loads once more.
  // Otherwise the state keeps its value and no new query results.
  const ask = () => (isAsked && failed ? void load() : setAsked(typed.materialNb || null))
  const products = isAsked ? rows : []
  const [product] = products
  // An empty number or a running query is not reported as unknown. A failed one is, and the field
  // then shows the failure text.
  const isUnknown = asked && isAsked && !busy && !product

  // Gives the first complaint in the order of the checks, or undefined if the order is complete.
  // The product is a parameter because save may have read one that the screen does not show yet.
  const missing = (made: ProductLineRecord | undefined) => {
    if (!orderNb) return '请输入订单编号'
    if (!made) return unknownProduct
    if (!isPieces(typed.volume)) return '请输入正确的订单数额'
    // An empty price passes, since it converts to 0.
    if (Number(typed.unitPrice) < 0) return '请输入正确的销售单价'
    const way = transports.find(({ value }) => value === transport)
    if (!way) return '请选择交付方式'
    // without it the goods would leave at the moment at which they have to arrive
    if (!(minutes > 0)) return `该客户没有${way.label}的时长，请先在客户信息中填写`
  }
  // shipDate is divided by 1000, while arriveDate stays in the milliseconds of the date row.
  const entry = (made = product): OrderEntry => ({
    ...typed,
    materialName: made?.materialName,
    unit: made?.unit,
    shipDate: shipTime(arriveDate, minutes, customer) / 1000,
    arriveDate,
    customerInfo: customer,
  })
  const save = async () => {
    // who saves right after typing the number is faster than the answer
    const made = product ? products : await readRows('productLineInfo', { MATERIAL_NB$eq: typed.materialNb || null })
    // No rows at all, as after a failed read, leaves the answer undefined; an empty list goes on
    // to missing and yields a text. Storing starts only when missing has no complaint.
    const answer = made && (missing(made[0]) ?? (await saveEntry(entry(made[0]), { status: 0 })))
    // A text is a complaint, not an answer, so it must not mark the form as saved.
    if (typeof answer !== 'string' && succeeded(answer)) setSaved(form.touched)
    return answer
  }
  const outcome = { refreshes: 'refreshOrderMgn', failure: '订单信息保存失败，请重新尝试！', isForm: true } as const
  return (
    <Page
      buttons={
        <>
          {/* what is saved says so by needing no saving */}
          <ActionButton
            title="仅作保存"
            tone="plain"
            // the parts of an order may have found no time, and it was withdrawn
            disabled={saved === form.touched && !!savedEntry(orderNb)}
            act={save}
            {...outcome}
          />
          <ActionButton
            title="手动排产"
            tone="plain"
            disabled={!product}
            act={save}
            {...outcome}
            leave={() => {
              // Key and status come from the entry just stored, as the form knows neither.
              const { id: orderId, status } = savedEntry(orderNb)!
              navigate('HandPrdPlan', { ...entry(), orderId, status })
            }}
          />
          <ActionButton
            title="自动排产"
            isForm
            disabled={!product}
            act={() => missing(product) ?? { code: 200 }}
            leave={() =>
              navigate('Layer1Confirm', {
                ...entry(),
                productLineInfoData: products,
                theoryStartOfProd: earliestStart(product?.fglt),
              })
            }
          />
        </>
      }
    >
      <TextRow label="输入订单编号" placeholder="请输入订单编号" {...form.text('orderNb')} />
      <TextRow
        label="输入产品编号"
        placeholder="产品编号"
        keyboardType="numeric"
        unit={product?.materialName ?? (isUnknown && red(failed ? '加载失败' : unknownProduct))}
        onBlur={ask}
        {...form.text('materialNb')}
      />
      <TextRow
        label="输入订单数额"
        placeholder="订单数额"
        numeric
        unit={product?.unit ?? red('*')}
        onBlur={ask}
        {...form.text('volume')}
      />
      <TextRow
        label="输入销售单价"
        placeholder="销售单价"
        numeric
        unit={customer.currency && red(customer.currency)}
        onBlur={ask}
        {...form.text('unitPrice')}
      />
      <DateRow
        label="输入交付日期"
        mode="datetime"
        value={arriveDate}
        onChange={moment => form.set({ arriveDate: moment.getTime() })}
      />
      <RadioRow label="输入交付方式" choices={transports} {...form.choice('transport')} />
    </Page>
  )
}
