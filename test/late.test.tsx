/*
 * Runs each case twice, once undisturbed and once with a record changed by somebody else just
 * before the last press. The first run has to write something, the second has to write nothing and
 * say why. The undisturbed run is the control: without it a button that never works would pass as
 * a refusal. `decide` performs one run on tables of its own and reports whether something was sent
 * and whether it was refused.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import type { ReactElement } from 'react'
import type { Path } from '../demo/tables'
import { OverlayHost } from '../src/components/OverlayHost'
import { EcPlanDetail } from '../src/screens/equipment/EcPlanDetail'
import { MyTask } from '../src/screens/ideas/MyTask'
import { CollectCents } from '../src/screens/kaizen/CollectCents'
import { SaleOrderDetail } from '../src/screens/planning/orders'
import { RecPay } from '../src/screens/purchasing/payments'
import { PutPurchaseOrder } from '../src/screens/purchasing/PutPurchaseOrder'
import { IISdetail } from '../src/screens/quality/incoming'
import { Freight } from '../src/screens/shipping/freight'
import { FpWhDetail } from '../src/screens/stockLocations/details'
import { InviteTrainees } from '../src/screens/training/planForms'
import { InvDevReport } from '../src/screens/warehouse/deviations'
import { RecieveConfirm } from '../src/screens/warehouse/receipts'
import { setToastDisplay } from '../src/services/toast'
import { me, startPlant } from './plant'

type Row = Record<string, unknown>

/**
 * The order of `seen` carries meaning: the first record is handed to `shows`, and the last is the
 * one that `becomes` changes. The change looks for id 1, so the last record must have that id.
 */
interface Case {
  /** What is stored. The screen shows the first of them. */
  seen: readonly (readonly [Path, Row])[]
  shows: (record: Row) => ReactElement
  /** Buttons that are pressed one after the other. */
  presses: readonly string[]
  /** What a colleague makes of the last one before the last press. */
  becomes: Row
}

const order = { id: 1, orderNb: 'XS-1', unitPrice: 4000, orderVolume: 2, paymentStatus: 0, status: 0 }
const purchase = {
  id: 1,
  purOrderNb: 'CG-1',
  unitPrice: 4,
  purAmount: 9,
  arriveDate: 1e12,
  paymentStatus: 0,
  status: 0,
}
const place = { id: 1, locationNb: 'A-1', materialNb: 'M1', currentInventory: 40 }
const delivery = { id: 1, orderNb: 'CG-1', recievedAmount: 9, status: 0 }
const project = { id: 1, title: '防错', pmId: me, status: 2 }
const score = { id: 1, kaizenId: 1, points: 80, isMajor: 0 }

const cases: Record<string, Case> = {
  'an order is paid at its old price': {
    seen: [['/sale/saleOrder', order]],
    // The screen loads its own list, so the record is not passed on. The price rises from 4000 to
    // 5000 for 2 pieces, so the amount the user saw, 8000, would now be 10000.
    shows: () => <RecPay />,
    presses: ['XS-1', '确定'],
    becomes: { unitPrice: 5000 },
  },
  'a delivery is paid of which some went back': {
    seen: [['/pur/purOrder', purchase]],
    // The user saw 9 pieces at 4, and 3 of them have gone back since.
    shows: () => <RecPay />,
    presses: ['应付待处理', 'CG-1', '确定'],
    becomes: { returnAmount: 3 },
  },
  'an order is cancelled that has been shipped': {
    seen: [['/sale/saleOrder', order]],
    shows: params => <SaleOrderDetail params={params} />,
    presses: ['取消订单', '确定'],
    becomes: { status: 2 },
  },
  'goods leave for an order that was cancelled': {
    seen: [['/sale/saleOrder', order]],
    shows: params => <Freight params={params} />,
    presses: ['确认发货完成', '确定'],
    becomes: { status: 3 },
  },
  'an order that has been paid is changed': {
    seen: [['/pur/purOrder', purchase]],
    shows: params => <PutPurchaseOrder params={{ ...params, insExempted: null }} />,
    presses: ['保存'],
    becomes: { paymentStatus: 1 },
  },
  'goods are received that a colleague has received': {
    seen: [
      ['/pur/purOrder', purchase],
      ['/lg/lgRmFlow', { ...delivery, recievedAmount: 1 }],
    ],
    // One piece was received before, and the 8 of this delivery complete the 9 that were ordered.
    // Once the row says 9, receiving them again would count them twice.
    shows: () => <RecieveConfirm params={{ purOrderNb: 'CG-1', deliveryAmount: 8 }} />,
    presses: ['确认无误'],
    becomes: { recievedAmount: 9 },
  },
  'a delivery is released in which a fault was found': {
    seen: [
      ['/lg/lgRmFlow', delivery],
      ['/qa/qaIir', { id: 1, rmFlowId: 1, insResult: '1' }],
    ],
    // The inspection is the last record, so the fault appears there while the delivery itself
    // stays unchanged.
    shows: params => <IISdetail params={params} />,
    presses: ['放行'],
    becomes: { insResult: '0' },
  },
  'a place is deleted that was filled': {
    seen: [['/lg/lgFpInventory', place]],
    shows: params => <FpWhDetail params={params} />,
    presses: ['删除', '确定'],
    becomes: { currentInventory: 80 },
  },
  'a deviation has been explained': {
    seen: [['/lg/lgInvDeviationRecord', { id: 1, status: 1 }]],
    shows: params => <InvDevReport params={params} />,
    presses: ['恢复正常', '提交报告'],
    becomes: { reason: '漏记' },
  },
  'care is reported that was reported already': {
    seen: [['/ma/maEcPlan', { id: 1, status: 0 }]],
    shows: params => <EcPlanDetail params={params} />,
    presses: ['提交报告'],
    becomes: { checkReport: '已校准' },
  },
  'a project is settled while a judge gives another score': {
    seen: [
      ['/kaizen/kaizen', project],
      ['/hr/employee', { id: 1, userId: me, departmentName: '工艺部' }],
      ['/kaizen/kaizenCentsRule', { id: 1, scoreCentsRatio: 10, judgerScoreWeight: 0.7 }],
      ['/kaizen/kaizenScore', score],
    ],
    // The score is from the public, so 80 × 0.3 × 10 = 240 would be settled, whereas 90 makes it
    // 270.
    shows: params => <CollectCents params={params} />,
    presses: ['确认结算'],
    becomes: { points: 90 },
  },
  'a task is accepted that was called off': {
    seen: [['/kaizen/kaizenTask', { id: 1, ownerId: me, taskStatus: 0 }]],
    shows: () => <MyTask />,
    presses: ['接受'],
    becomes: { taskStatus: 8 },
  },
  'somebody is invited who learns it elsewhere': {
    seen: [['/hr/hrCompetencyDemand', { id: 1, employeeName: '李晓燕', demandSubject: '点检', status: 0 }]],
    // The first press picks the person, the second invites. In between the demand is taken by
    // program 6, and the invitation to program 5 would overwrite that.
    shows: () => <InviteTrainees params={{ trainingProgramId: 5 }} />,
    presses: ['李晓燕', '确定'],
    becomes: { trainingProgramId: 6, status: 1 },
  },
}

const decide = async ({ seen, shows, presses, becomes }: Case, isLate: boolean) => {
  // Fresh tables for each run keep the changes of one from reaching the next.
  const { db, writes } = await startPlant(fresh => {
    for (const [path, record] of seen) fresh.table(path).insert(record as object)
  })
  const toasts: string[] = []
  setToastDisplay(text => void toasts.push(text))
  const { unmount } = await render(
    <>
      {shows(seen[0]![1])}
      <OverlayHost />
    </>,
  )
  for (const [place, text] of presses.entries()) {
    // A dialog can repeat a text of the screen beneath it. The last match is taken, since the host
    // is rendered after the screen.
    const button = (await screen.findAllByText(text)).at(-1)!
    // Lets pending updates finish, so that the screen holds the old record before it is changed.
    await act(async () => {})
    // The change comes after the screen has loaded and before the deciding press. Any earlier, the
    // screen would show the new state and there would be nothing to refuse.
    if (isLate && place === presses.length - 1) db.table(seen.at(-1)![0]).update({ id: 1 }, becomes)
    await fireEvent.press(button)
  }
  // Each run must end in a write or a toast, so waiting for either covers both outcomes. A press
  // without any effect fails here.
  await waitFor(() => expect([...writes, ...toasts]).not.toEqual([]))
  // Both runs of a case belong to one test, so the first screen has to go before the second is
  // rendered.
  await unmount()
  // Other toasts do not count as a refusal: the text must begin with '已由他人处理' or contain '已有变动'.
  return { isSent: writes.length > 0, isRefused: toasts.some(text => /^已由他人处理|已有变动/.test(text)) }
}

test.each(Object.entries(cases))('%s: only as long as nobody else was faster', async (_, each) => {
  expect(await decide(each, false)).toEqual({ isSent: true, isRefused: false })
  expect(await decide(each, true)).toEqual({ isSent: false, isRefused: true })
})
