import { ask } from '../../components/ask'
import { act, step } from '../../components/saving/acts'
import { amountIn } from '../../components/saving/truth'
import { readRows } from '../../models'
import { numberOf, sameId } from '../../records/fields'
import type { FeedingTask } from '../../records/planning'
import { succeeded, type Answer } from '../../services/api'
import type { Look } from '../../services/decisions'
import { queryLfs, updateLfsSupply } from '../../services/operations/planning'
import { putRmInventory, updateLrsSupply } from '../../services/operations/warehouse'
import { bring } from './freight'

const nameOf = ({ materialName, amount, lineName, lfSiteSn }: FeedingTask) =>
  `${materialName} ${amount}件 ${lineName ?? ''}${lfSiteSn ?? ''}`

/** Takes the material of a delivery out of its store, as long as it is due. It may be bought or made here. */
export const draw = (task: FeedingTask, isDue: Look) => {
  const { id, isFrom, materialNb, amount } = task
  const key = { MATERIAL_NB$eq: materialNb }
  const stock = { called: '库存', by: -(numberOf(amount) ?? 0) }
  const bought = amountIn('rmInventory', key, 'currentInventory', stock)
  const made = amountIn('spInventory', key, 'currentInventory', stock)
  const body = { id: 'update', materialNb, updateType: 0, updateAmount: amount } as const
  const inStore = { ...bought, seenIn: [...bought.seenIn, ...made.seenIn] }
  return act(`${nameOf(task)} 出库`, [{ ...step(putRmInventory, body, inStore)!, about: [isFrom, id] }], isDue)
}

/** Nothing for what belongs neither to the feeding plan nor to line-side stock: that cannot be booked. */
export const supplyOf = ({ id, isFrom, amount }: FeedingTask) => {
  const body = { id, updateAmount: amount }
  // one train brings it to its site
  const more = { by: numberOf(amount) ?? 0, isOwn: true }
  if (isFrom === 'lfs') {
    const supplied = amountIn(queryLfs, { ID$eq: id }, 'suppliedAmount', { called: '已送数量', ...more })
    return step(updateLfsSupply, body, supplied)
  }
  if (isFrom === 'lrs')
    return step(updateLrsSupply, body, amountIn('lrs', { ID$eq: id }, 'currentInv', { called: '线边库存', ...more }))
}

/** Whether the backend knows a delivery no longer, as its run was moved or cancelled. */
const isCancelled = async ({ id, isFrom }: FeedingTask) =>
  (await readRows(isFrom === 'lfs' ? queryLfs : 'lrs', { ID$eq: id }))?.every(row => !sameId(row.id, id))

/** Books a delivery. One that was cancelled holds up nobody. */
export const supply = async (task: FeedingTask): Promise<Answer | undefined> => {
  const answer = await act(`${nameOf(task)} 送达`, [supplyOf(task)])
  const isOff = !succeeded(answer) && answer?.code !== undefined && (await isCancelled(task))
  if (isOff) await ask({ message: `“${nameOf(task)}”的配送计划已取消。请将物料退回超市，并通知仓库更正库存。` })
  if (!isOff && !succeeded(answer)) return answer
  bring(task)
  return { code: 200 }
}
