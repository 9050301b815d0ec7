/*
 * Compares the lines that can make a finished good, lets the planner choose one, saves the order
 * and then shows the plan for that line. The chosen match travels in the navigation params, from
 * which `planGood` works out the plan. Its parts and runs are then handed to `SubConfirm`.
 */
import { useState } from 'react'
import { SaveButton, useLoad } from '../../../components/kit'
import { useSlice } from '../../../models'
import type { ProductLineRecord } from '../../../records/production'
import { getFrontDay } from '../../../services/dates'
import { navigate, type ScreenProps } from '../../../services/navigation'
import { saveEntry, type OrderEntry } from '../orderEntry'
import { productionDays } from '../schedule/capacity'
import type { LineMatch } from '../schedule/parts'
import { MatchCard } from '../MatchCard'
import { matchLines } from './matches'
import { MatchStep, mismatch } from './MatchStep'
import { startPlan } from './planRun'
import { planGood } from './plans'
import { PlanStep } from './PlanStep'

export interface Layer1ConfirmParams extends OrderEntry {
  /** The lines that can make the product. */
  productLineInfoData: ProductLineRecord[]
  theoryStartOfProd: string
}

/** Chooses the line of a finished good among those that have the time, and saves its order. */
export function Layer1Confirm({ params }: ScreenProps<'Layer1Confirm'>) {
  // What remains in `order` is the entry itself, without the lines and the start, and is what gets
  // saved.
  const { productLineInfoData = [], theoryStartOfProd: start, ...order } = params
  const { userId } = useSlice('login')
  const [chosen, setChosen] = useState<LineMatch>()
  // `shipDate` is in seconds, so it is multiplied to milliseconds.
  const end = getFrontDay(1000 * order.shipDate)
  const volume = Number(order.volume)
  // Each line is measured against the full volume, since they are alternatives for one product.
  // `replaces` gives back the hours that an earlier plan of this order holds in these days.
  const { value: lines, ...from } = useLoad(() =>
    matchLines(productLineInfoData, () => volume, {
      start,
      end,
      exactFits: false,
      replaces: order.orderNb,
    }),
  )
  // Zero is falsy and so leads to the mismatch title; with three lines of which one is not
  // feasible, the title says 2.
  const fitting = lines?.filter(({ notFeasible }) => !notFeasible).length
  return (
    <MatchStep
      from={from}
      title={lines && (fitting ? `成功匹配${fitting}条产线` : mismatch)}
      buttons={
        <SaveButton
          title="排产运算"
          disabled={!chosen}
          save={() => saveEntry({ ...order, materialName: chosen?.materialName }, { status: 1, salesManId: userId })}
          refreshes="refreshOrderMgn"
          failure="订单信息保存失败，请重新尝试！"
          leave={() => {
            // Must come before `PlanStep` opens: that looks for a confirmed level first, and would
            // show the former plan of the same order number.
            startPlan(order.orderNb)
            navigate('Layer1GenerateMps', {
              ...chosen!,
              orderNb: order.orderNb,
              shipDate: order.shipDate,
              theoryEndOfProd: end,
              theoryPrdDays: productionDays(start, end),
            })
          }}
        />
      }
    >
      {lines?.map((line, place) => (
        <MatchCard key={place} line={line} chosen={line === chosen} onPress={() => setChosen(line)} />
      ))}
    </MatchStep>
  )
}

export const Layer1GenerateMps = ({ params }: ScreenProps<'Layer1GenerateMps'>) => (
  <PlanStep
    orderNb={params.orderNb}
    level={0}
    read={() => planGood(params)}
    onward={({ prdChildArr, scheduleData }) =>
      navigate('SubConfirm', {
        orderNb: params.orderNb,
        prdChildArr,
        parents: scheduleData,
        theoryEndOfProd: params.theoryEndOfProd,
      })
    }
  />
)
