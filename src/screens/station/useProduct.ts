import { useRows, type Loading } from '../../components/kit'
import { useSlice } from '../../models'
import type { MpsRow } from '../../records/planning'
import { queryProductLineInfo } from '../../services/operations/production'

/** Rows that are there stay there when they could not be loaded again. */
const isMissing = ({ rows, failed }: Loading & { rows: unknown[] }) => failed && !rows.length

/**
 * What the first station of a line has to know to count the pieces of a run. The other stations count nothing and
 * ask for nothing.
 */
export function useProduct(plan: MpsRow) {
  const { lineId, isHead } = useSlice('workScan')
  const head = Number(isHead) === 1 ? lineId : undefined
  const product = { LINE_ID$eq: head, MATERIAL_NB$eq: plan.materialNb }
  const runs = useRows('shiftPrdPlan', { ID$eq: head === undefined ? undefined : plan.id })
  const parts = useRows('pbom', { LINE_ID$eq: head, PARENT_NB$eq: plan.materialNb })
  const lines = useRows(queryProductLineInfo, product)
  const record = lines.rows.at(0)
  // what another line uses is a semi-finished product
  const isFg = record?.consumerId ? 0 : 1
  const places = useRows(isFg ? 'fgInventory' : 'spInventory', record ? product : { LINE_ID$eq: undefined })
  const all = [runs, parts, lines, places]
  const loading: Loading = {
    busy: all.some(({ busy, rows }) => busy && !rows.length),
    failed: all.some(isMissing),
    load: async () => void (await Promise.all(all.filter(isMissing).map(({ load }) => load()))),
  }
  const isRead = head !== undefined && !loading.busy && !loading.failed
  return {
    run: runs.rows.at(0),
    reload: runs.load,
    parts: parts.rows,
    record,
    isFg,
    invId: places.rows.at(0)?.id,
    loading,
    /** What nobody has set up for it, as the hub calls it. */
    lacking: !isRead ? [] : !record ? ['产线能力'] : !places.rows.length ? [isFg ? '制成品库位' : '半成品库位'] : [],
  }
}
