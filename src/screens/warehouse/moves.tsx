import { useContext } from 'react'
import {
  act,
  ActionButton,
  amountIn,
  InfoRow,
  LineRow,
  Page,
  SaveButton,
  step,
  TextRow,
  useFields,
} from '../../components/kit'
import { scanCode } from '../../components/scan'
import { RowsMoved } from '../../components/screenContext'
import type { Id } from '../../records/fields'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putFgInventory, putRbInventory, updateSpCurrInv } from '../../services/operations/warehouse'
import { ScanBand } from './shared'

const stores = {
  FP: { of: 'fgInventory', code: 'finishedGoods', send: putFgInventory, refreshes: 'refreshFgInv', lined: true },
  SP: { of: 'spInventory', code: 'semiFinished', send: updateSpCurrInv, refreshes: 'refreshDeposit', lined: true },
  RB: { of: 'rbInventory', code: 'returnedGoods', send: putRbInventory, refreshes: 'refreshRb', lined: false },
} as const

interface MoveProps {
  store: keyof typeof stores
  way: '入库' | '出库'
  failure?: string
}

interface Place {
  materialNb?: string | null
  lineId?: Id | null
  locationNb?: Id | null
}

/** Brings goods to a place or takes them away; the amount travels as it was typed. */
const mover = ({ store, way }: MoveProps) => {
  const { of, send, lined } = stores[store]
  return ({ materialNb, lineId, locationNb }: Place, amount: string | null) => {
    const isDeposit = way === '入库'
    const atLine = lined && lineId
    const move = {
      materialNb,
      [store === 'SP' && isDeposit ? 'updateAmount' : 'drawAmount']: amount,
      updateType: isDeposit ? (1 as const) : (0 as const),
      ...(atLine && { lineId }),
      ...(locationNb && { locationNb: String(locationNb) }),
    }
    const places = {
      MATERIAL_NB$eq: materialNb,
      ...(atLine && { LINE_ID$eq: lineId }),
      ...(locationNb && { LOCATION_NB$eq: locationNb }),
    }
    const by = Number(amount) * (isDeposit ? 1 : -1)
    return act([locationNb, materialNb, way, amount].filter(Boolean).join(' '), [
      step(send, move, amountIn(of, places, 'currentInventory', { called: '库存', by })),
    ])
  }
}

type ConfirmRoute = 'FPDepositConfirm' | 'FPDrawConfirm' | 'SPDepositConfirm' | 'SPDrawConfirm'
type ManualProps = MoveProps & { confirm: ConfirmRoute | 'RBDepositConfirm' | 'RBDrawConfrim'; wrong?: string }

const unreadable = '扫描失败，请将手机对准二维码重新尝试'
const wrongCode = '错误的二维码，请将手机对准二维码重新尝试'

/** A move whose place is scanned, or typed where the code cannot be read. */
function Move({ confirm, wrong = unreadable, ...props }: ManualProps) {
  const { store, way, failure = '操作失败，请重新尝试' } = props
  const { code, lined, refreshes } = stores[store]
  const form = useFields({ lineId: null as Id | null, locationNb: null, materialNb: null, amount: null })
  const move = mover(props)
  const scan = async () => {
    const place = await scanCode(code, { wrong })
    if (place) navigate(confirm, place)
  }
  return (
    <Page
      buttons={
        <SaveButton
          title="录入完成"
          save={() => move(form.values, form.values.amount)}
          refreshes={refreshes}
          failure={failure}
          leave={() => navigate(`${store}Mgn`)}
        />
      }
    >
      <ScanBand title={`扫码${way}`} onPress={scan} />
      {lined && <LineRow label="选择产线" {...form.choice('lineId')} />}
      <TextRow label="库位编号" {...form.text('locationNb')} />
      <TextRow label="物料编号" {...form.text('materialNb')} />
      <TextRow label={`${way}数量`} numeric {...form.text('amount')} />
    </Page>
  )
}

type ConfirmProps = MoveProps & { place: ScreenProps<'FPDrawConfirm'>['params']; stays?: boolean }

/** A move at the place that was scanned. */
function ConfirmMove({ place, stays, ...props }: ConfirmProps) {
  const { store, way, failure = '操作失败，请重新尝试' } = props
  const form = useFields({ amount: null })
  const move = mover(props)
  const onMove = useContext(RowsMoved)
  // the next pallet has an amount of its own, and a second tap is not meant for it
  const goOn = () => {
    form.clear()
    onMove()
  }
  return (
    <Page
      buttons={
        <ActionButton
          title="录入完成"
          isForm
          disabled={stays && !form.values.amount}
          act={() => move(place, form.values.amount)}
          refreshes={stores[store].refreshes}
          success={stays ? '操作成功' : undefined}
          failure={failure}
          leave={stays ? goOn : () => navigate(`${store}Mgn`)}
        />
      }
    >
      <InfoRow label="库位编号">{place.locationNb}</InfoRow>
      <InfoRow label="物料编号">{place.materialNb}</InfoRow>
      <InfoRow label="物料名称">{place.materialName}</InfoRow>
      <TextRow label={`${way}数量`} numeric {...form.text('amount')} />
    </Page>
  )
}

export const FPDeposit = () => (
  <Move store="FP" way="入库" confirm="FPDepositConfirm" wrong={wrongCode} failure="操作失败，请重新尝试！" />
)
export const FPDepositConfirm = ({ params }: ScreenProps<'FPDepositConfirm'>) => (
  <ConfirmMove store="FP" way="入库" place={params} stays />
)
export const FPDraw = () => <Move store="FP" way="出库" confirm="FPDrawConfirm" wrong={wrongCode} />
export const FPDrawConfirm = ({ params }: ScreenProps<'FPDrawConfirm'>) => (
  <ConfirmMove store="FP" way="出库" place={params} failure="操作失败，请重新尝试！" />
)

const notSaved = '保存失败！请重新发送'
export const SPDeposit = () => <Move store="SP" way="入库" confirm="SPDepositConfirm" failure={notSaved} />
export const SPDepositConfirm = ({ params }: ScreenProps<'SPDepositConfirm'>) => (
  <ConfirmMove store="SP" way="入库" place={params} failure={notSaved} />
)
export const SPDraw = () => <Move store="SP" way="出库" confirm="SPDrawConfirm" failure={notSaved} />
export const SPDrawConfirm = ({ params }: ScreenProps<'SPDrawConfirm'>) => (
  <ConfirmMove store="SP" way="出库" place={params} failure={notSaved} />
)

export const RBDeposit = () => (
  <Move store="RB" way="入库" confirm="RBDepositConfirm" wrong="二维码错误，请重新扫码！" />
)
export const RBDepositConfirm = ({ params }: ScreenProps<'RBDepositConfirm'>) => (
  <ConfirmMove store="RB" way="入库" place={params} />
)
export const RBDraw = () => <Move store="RB" way="出库" confirm="RBDrawConfrim" />
export const RBDrawConfrim = ({ params }: ScreenProps<'RBDrawConfrim'>) => (
  <ConfirmMove store="RB" way="出库" place={params} />
)
