/*
 * Leads an order from the plan of its finished good through two levels of made parts, each with a
 * screen that compares lines and one that shows the plan. The params carry the parts, the runs
 * that need them and the end day from one screen to the next. On the first level a part that does
 * not fit sends the planner back to change the order; on the second, parts without a line are only
 * named.
 */
import { act, ActionButton, step, useLoad } from '../../../components/kit'
import { Button } from '../../../components/Button'
import { sameId } from '../../../records/fields'
import type { MpsPlanGroup, SalesOrder } from '../../../records/planning'
import { formatDate } from '../../../services/dates'
import { navigate, type ScreenProps } from '../../../services/navigation'
import { removeOrder } from '../../../services/operations/planning'
import { withdrawing } from '../openPlan'
import { forgetEntry, savedEntry } from '../orderEntry'
import type { MadeChild } from '../schedule/bom'
import { dayStamp } from '../schedule/days'
import { MatchCard } from '../MatchCard'
import { matchParts } from './matches'
import { MatchStep, mismatch } from './MatchStep'
import { confirmedLevel, isToPlan } from './planRun'
import { planParts, type PartsToPlan } from './plans'
import { PlanStep, Unplanned } from './PlanStep'

export interface PartsConfirmParams {
  orderNb: SalesOrder['orderNb']
  prdChildArr: MadeChild[]
  /** The runs for which the parts are made, and the last day of those. */
  parents: MpsPlanGroup[]
  /**
   * `SubConfirm` takes one day off this and passes the earlier day on, so the later screens count
   * from the end of the first level.
   */
  theoryEndOfProd: string
}

const daysBefore = (day: string, days: number) => formatDate(dayStamp(day, -days))!

/** The parts that no line makes for the line that needs them. */
const withoutLine = (parts: readonly MadeChild[], lines: PartsToPlan['lineData']) =>
  parts.filter(({ materialNb }) => !lines.some(line => sameId(line.materialNb, materialNb)))

const Lines = ({ parts, lines }: { parts: readonly MadeChild[]; lines: PartsToPlan['lineData'] | undefined }) => (
  <>
    {lines?.map((line, place) => (
      <MatchCard key={place} line={line} title={line.materialName} />
    ))}
    {lines && <Unplanned parts={withoutLine(parts, lines)} why="没有可生产的产线" />}
  </>
)

/** The parts of the finished good: all of their lines must have the time, or the order is changed. */
export function SubConfirm({ params }: ScreenProps<'SubConfirm'>) {
  const { orderNb, prdChildArr = [], parents } = params
  // A good that ends on 2027-01-20 has its parts end on 2027-01-19, and `Layer3Confirm` puts their
  // own parts at 2027-01-17.
  const theoryEndOfProd = daysBefore(params.theoryEndOfProd, 1)
  // A confirmed level shows the lines kept with its plan. Matching again would count the hours
  // that this very plan has taken since.
  const { value: lines, ...from } = useLoad(
    async () =>
      confirmedLevel(orderNb, 1)?.lineData ?? (await matchParts(prdChildArr, theoryEndOfProd, { onlyFirst: false })),
  )
  // `every` is true for an empty list, so the second condition is what catches parts for which no
  // line was found. While the lines are loading the result is undefined, which keeps the planning
  // button disabled.
  const fits = lines?.every(({ notFeasible }) => !notFeasible) && !withoutLine(prdChildArr, lines).length
  // a cancelled one may have the same number
  const withdraw = () =>
    act(
      `订单 ${orderNb} 撤回`,
      [step(removeOrder, { ID$eq: savedEntry(orderNb)?.id ?? null }), ...withdrawing(orderNb)],
      isToPlan(orderNb, 1),
    )
  return (
    <MatchStep
      from={from}
      title={lines && (fits ? '成功匹配, 可以继续' : mismatch)}
      buttons={
        lines && !fits ? (
          <ActionButton
            title="修改订单"
            act={withdraw}
            refreshes="refreshOrderMgn"
            failure="操作失败，请重新尝试"
            leave={() => {
              // `withdraw` reads the order's id from the saved entry, so the entry may be
              // forgotten only after that.
              forgetEntry(orderNb)
              navigate('CreatOrder', {})
            }}
          />
        ) : (
          <Button
            title="排产运算"
            disabled={!fits}
            onPress={() => navigate('SubGenerateMPS', { orderNb, parents, theoryEndOfProd, lineData: lines! })}
          />
        )
      }
    >
      <Lines parts={prdChildArr} lines={lines} />
    </MatchStep>
  )
}

/**
 * The runs planned here become the `parents` of the next level, and its `prdChildArr` the parts to
 * match.
 */
export const SubGenerateMPS = ({ params }: ScreenProps<'SubGenerateMPS'>) => (
  <PlanStep
    orderNb={params.orderNb}
    level={1}
    read={() => planParts(params)}
    onward={({ prdChildArr, scheduleData }) =>
      navigate('Layer3Confirm', {
        orderNb: params.orderNb,
        prdChildArr,
        parents: scheduleData,
        theoryEndOfProd: params.theoryEndOfProd,
      })
    }
  />
)

/** The parts of the parts, each with days of its own; those that no line makes are named and left out. */
export function Layer3Confirm({ params }: ScreenProps<'Layer3Confirm'>) {
  const { orderNb, prdChildArr = [], parents, theoryEndOfProd } = params
  const { value: lines, ...from } = useLoad(async () => {
    const end = daysBefore(theoryEndOfProd, 2)
    // Each part is matched by itself: `matchParts` takes the start from its first line, so a joint
    // call would give all parts the same start and, with `onlyFirst`, a single line between them.
    const found = await Promise.all(prdChildArr.map(part => matchParts([part], end, { onlyFirst: true })))
    // An undefined match is a failed read and voids the whole result. An empty one means that no
    // line makes the part; it disappears in `flat`, and `Lines` names the part instead.
    const known = found.filter(line => line !== undefined)
    return known.length === found.length ? known.flat() : undefined
  })
  const fits = lines?.every(({ notFeasible }) => !notFeasible)
  return (
    <MatchStep
      from={from}
      title={lines && (fits ? '成功匹配，可以继续' : mismatch)}
      buttons={
        <Button
          title="排产运算"
          disabled={!fits}
          onPress={() => navigate('Layer3GenerateMps', { orderNb, parents, theoryEndOfProd, lineData: lines! })}
        />
      }
    >
      <Lines parts={prdChildArr} lines={lines} />
    </MatchStep>
  )
}

/**
 * Without `onward`, `PlanStep` lists the parts still left to make and returns to the orders.
 */
export const Layer3GenerateMps = ({ params }: ScreenProps<'Layer3GenerateMps'>) => (
  <PlanStep orderNb={params.orderNb} level={2} read={() => planParts(params)} />
)
