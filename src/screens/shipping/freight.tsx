/*
 * Handles the freight of one order: who carries it, what is drawn from stock for it, and the
 * confirmation that sets it to status 2. Freight loads the freight records by order id and the
 * stock places by material number, and gives each place a Place row, where an amount is checked
 * and submitted. Editing hands the first freight record, if there is one, to EditFreight together
 * with the order's id and ship date. EditFreight then changes that record or creates the first
 * one.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Icon } from '../../components/Icon'
import { Input } from '../../components/Input'
import {
  act,
  ActionButton,
  amountIn,
  InfoRow,
  Missing,
  Page,
  SaveButton,
  step,
  TextRow,
  TypedMomentRow,
  useForm,
  useRows,
  useSubmit,
} from '../../components/kit'
import { useReturn } from '../../components/screenContext'
import { TextButton } from '../../components/TextButton'
import { colors, sizes } from '../../components/theme'
import { unchanged } from '../../models'
import { numberOf } from '../../records/fields'
import type { Freight as FreightRecord, SalesOrder } from '../../records/planning'
import type { StockLocation } from '../../records/warehouse'
import { formatDate, formatDateTime, toDate } from '../../services/dates'
import { goBack, navigate, type ScreenProps } from '../../services/navigation'
import { putFreight, putOrder } from '../../services/operations/planning'
import { putFgInventory } from '../../services/operations/warehouse'
import { showToast } from '../../services/toast'
import { loadingTime } from './loading'

/**
 * Shared by the rows that Freight displays and the inputs of EditFreight, so both keep the same
 * order. A name added here must be a field of the freight record and of the form in EditFreight.
 */
const texts = [
  ['发货地址：', 'destination'],
  ['承运公司：', 'freightSupplier'],
  ['运费总价：', 'freightCharge'],
  ['司机姓名：', 'driverName'],
  ['司机电话：', 'driverPhoneNb'],
] as const

/** An order that leaves: who carries it, and the places from which its goods are taken. */
export function Freight({ params: order }: ScreenProps<'Freight'>) {
  const { id, shipDate } = order
  const freights = useRows('freight', { ORDER_ID$eq: id })
  // Matched by the product's number, not by the order, so the same places appear for other orders
  // of this product.
  const places = useRows('fgInventory', { MATERIAL_NB$eq: order.materialNb }, 'refreshFgInv')
  // Loads both queries side by side; the page's refresh and useReturn share it.
  const load = () => Promise.all([freights.load(), places.load()])
  useReturn(() => void load())
  // Undefined while nothing is loaded and when the order has no freight record yet; the edit
  // button then passes no id, and EditFreight creates a record.
  const freight = freights.rows.at(0)
  // Tells two kinds of emptiness apart: without a record a row reads "暂无", while a record whose
  // field is null or undefined leaves the row blank.
  const shown = (value: unknown) => (freight ? String(value ?? '') : '暂无')
  return (
    <Page
      onRefresh={load}
      buttons={
        <ActionButton
          title="确认发货完成"
          question={{ message: '发货后不可撤回，确定已发货完成吗？' }}
          act={() => putOrder({ id, status: 2 }, { status: order.status })}
          refreshes="refreshFreight"
          failure="操作失败，请重新发送"
          leave={goBack}
        />
      }
    >
      <Head title="订单信息" />
      <InfoRow label="客户名称：">{order.customerName}</InfoRow>
      <InfoRow label="物料名称：">{order.materialName}</InfoRow>
      <InfoRow label="物料编号：">{order.materialNb}</InfoRow>
      <InfoRow label="发货数量：">{order.orderVolume}</InfoRow>
      <InfoRow label="发货日期：">{formatDate(shipDate)}</InfoRow>
      <Head title="货运信息">
        {!freights.busy && !freights.failed && (
          <TextButton title="编辑" onPress={() => navigate('EditFreight', { ...freight, orderId: id, shipDate })} />
        )}
      </Head>
      <Missing {...freights} />
      {texts.map(([label, name]) => (
        <InfoRow key={name} label={label}>
          {shown(freight?.[name])}
        </InfoRow>
      ))}
      <InfoRow label="装载时间：">{shown(formatDateTime(freight?.loadingStart))}</InfoRow>
      <InfoRow label="其他事项：">{shown(freight?.others)}</InfoRow>
      <Head title="出库操作" />
      <Missing {...places} empty="暂无库存信息" />
      {places.rows.length > 0 && (
        <View style={[styles.row, styles.titles]}>
          {['库位', '产线', '库存', '提取', '确认'].map((title, place) => (
            <Text key={title} style={[styles.title, columns[place]]}>
              {title}
            </Text>
          ))}
        </View>
      )}
      {places.rows.map(place => (
        <Place key={place.id} place={place} order={order} />
      ))}
    </Page>
  )
}

/**
 * The title takes up the free width, which pushes children such as the edit button to the right
 * edge.
 */
const Head = ({ title, children }: { title: string; children?: React.ReactNode }) => (
  <View style={styles.head}>
    <Icon name="pin" size={18} color={colors.link} />
    <Text role="heading" style={styles.heading}>
      {title}
    </Text>
    {children}
  </View>
)

/** Goods of the order's product, and how many of them leave with it. */
function Place({ place, order }: { place: StockLocation; order: SalesOrder }) {
  const { id, locationNb, lineName, currentInventory } = place
  // Kept as the typed text, so that an empty field stays distinct from 0 and can disable the
  // button.
  const [drawAmount, setDrawAmount] = useState('')
  const submit = useSubmit()
  // The checks run before the question is asked, so nobody confirms an impossible amount. With a
  // stock of 10, an amount of 3 goes on, 0 and 2.5 stop at the first check, and 12 stops at the
  // second.
  const draw = async () => {
    // Text that yields no number becomes 0 and is turned down by the next line.
    const amount = numberOf(drawAmount) ?? 0
    if (!Number.isInteger(amount) || amount <= 0) return showToast('请输入正确的提取数量')
    if (amount > Number(currentInventory ?? 0)) return showToast('提取数量不能大于库存')
    const message = `将从库位${locationNb ?? ''}中扣除${drawAmount}个产品`
    const question = { title: '提示', message, buttons: ['取消 ', '确定'] }
    // Ties the draw to the order's status as this screen received it, because the order may have
    // been changed elsewhere since it was opened.
    const isOrdered = unchanged('order', { ID$eq: order.id }, [order], 'status')
    // Describes the change as a difference on one row, for example -3, and not as a new total
    // computed from the stock on screen, which may be out of date.
    const stock = amountIn('fgInventory', { ID$eq: id }, 'currentInventory', { called: '库存', by: -amount })
    const move = step(putFgInventory, { id, updateType: 0, drawAmount }, stock)
    const name = `${order.materialName ?? ''} ${amount}${order.unit ?? ''} 从 ${locationNb ?? ''} 出库`
    const isDrawn = await submit(() => act(name, [move], isOrdered), {
      question,
      refreshes: ['refreshFgInv', 'refreshFreight'],
      success: '操作成功！',
      failure: '操作失败，请重新发送',
    })
    // Cleared only after success. When the question is declined or the request fails, the typed
    // amount stays for another try.
    if (isDrawn) setDrawAmount('')
  }
  return (
    <View style={styles.row}>
      {[locationNb, lineName, currentInventory].map((value, at) => (
        <Text key={at} style={[styles.text, columns[at]]}>
          {value}
        </Text>
      ))}
      <Input
        accessibilityLabel={`提取${locationNb ?? ''}`}
        placeholder="请输入"
        numeric
        value={drawAmount}
        onChangeText={setDrawAmount}
        style={[styles.input, columns[3]]}
      />
      <TextButton title="取出" disabled={!drawAmount} onPress={draw} style={columns[4]} />
    </View>
  )
}

/**
 * The order's ship date travels with the record because the form asks only for hour and minute,
 * and loadingTime needs the day to which they belong.
 */
export interface EditFreightParams extends FreightRecord {
  shipDate: SalesOrder['shipDate']
}

export function EditFreight({ params }: ScreenProps<'EditFreight'>) {
  // The loading time is not among these fields: it is typed as two texts and becomes one moment
  // only in save.
  const form = useForm(
    putFreight,
    {
      id: undefined,
      orderId: undefined,
      destination: '',
      freightSupplier: '',
      freightCharge: '',
      driverName: '',
      driverPhoneNb: '',
      others: '',
    },
    params,
  )
  // Undefined until hour or minute is edited. Up to then the row shows the stored time, and save
  // sends no loading time at all.
  const [typed, setTyped] = useState<string[]>()
  const start = params.loadingStart && toDate(params.loadingStart)
  // Three answers of loadingTime are told apart. "8" and "30" give 08:30 on the ship date, which
  // is sent along; "24" and "0" give null, and the message is returned without saving; an
  // untouched time or a missing half gives undefined, and the other fields are saved without a
  // loading time.
  const save = () => {
    const loadingStart = typed && loadingTime(params.shipDate, typed)
    if (loadingStart === null) return '请输入正确的装载时间'
    const more = loadingStart ? { loadingStart } : {}
    // only the first record of an order is ever shown, and a colleague may have made it meanwhile
    return params.id ? form.save(more) : form.save(more, unchanged('freight', { ORDER_ID$eq: params.orderId }, []))
  }
  return (
    <Page buttons={<SaveButton save={save} failure="发送失败, 请重新发送" leave={() => navigate('TransPlan')} />}>
      {texts.map(([label, name]) => (
        <TextRow key={name} label={label} {...form.text(name)} />
      ))}
      <TypedMomentRow
        label="装载时间："
        units={['时', '分']}
        hints={['请输入']}
        values={typed ?? (start ? [start.getHours(), start.getMinutes()].map(String) : ['', ''])}
        onChange={setTyped}
      />
      <TextRow label="其他事项：" {...form.text('others')} />
    </Page>
  )
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 52,
    paddingLeft: sizes.edge,
    paddingRight: 8,
    paddingTop: 6,
  },
  heading: { flex: 1, fontSize: sizes.text, fontWeight: '600', color: colors.text },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 52,
    paddingLeft: sizes.edge,
    paddingRight: 6,
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  titles: { minHeight: 32 },
  title: { fontSize: sizes.small, color: colors.label },
  text: { fontSize: sizes.text, lineHeight: 20, color: colors.text },
  input: { height: sizes.touch },
  place: { flex: 1.3 },
  line: { flex: 1.4 },
  stock: { flex: 0.8 },
  amount: { flex: 1 },
  button: { width: sizes.touch },
})
/**
 * Widths by position, shared by the titles and the cells of Place: 0 to 2 are location, line and
 * stock, 3 is the input and 4 the button. Reordering the columns means changing the titles, the
 * cells and this list together.
 */
const columns = [styles.place, styles.line, styles.stock, styles.amount, styles.button]
