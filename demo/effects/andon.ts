import type { Id } from '../../src/records/fields.ts'
import type { Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'

const finished = ({ status }: { status?: number | null }) => (status ?? 0) > 2

export const andon: Effects = {
  'POST /andon/andon': ({ db, body, push }) => {
    const calls = db.table('/andon/andon')
    const call = calls.insert({ ...body, status: 0 })
    const { claimer, responder } = call
    const handling = db.table('/andon/andonDetail').insert({ andonId: call.id, claimer, responder })
    calls.update({ id: call.id }, { andonDetailId: handling.id })
    const where = `${call.lineName ?? ''}${call.stationName ?? ''}`
    push(call.responderId, {
      title: '按灯报警',
      body: [where, call.breakdownCategory, call.discription].filter(Boolean).join('，'),
    })
    return { code: 200, savedId: call.id }
  },

  'PUT /andon/andon': ({ db, body, next }) => {
    const calls = db.table('/andon/andon')
    const before = calls.find({ id: body.id as number })
    const answer = next()
    const after = calls.find({ id: body.id as number })
    if (!before || !after) return answer
    // caller and responder end a call independently: whoever is later must not open it again
    if (finished(before) && after.status! < before.status!) calls.update({ id: after.id }, { status: before.status })
    if ('durance' in body) db.table('/andon/andonDetail').update({ andonId: after.id }, { durance: after.durance })
    return answer
  },

  /** What ended a case is not written anew by who still sees it open. */
  'PUT /andon/andonDetail': ({ db, body, next }) => {
    const { andonId } = db.table('/andon/andonDetail').find({ id: body.id as number }) ?? {}
    const call = andonId && db.table('/andon/andon').find({ id: andonId })
    if (call && call.status === 4 && 'breakdownReason' in body) throw new Refusal('该按灯已提交报告，请刷新')
    const answer = next()
    const handling = db.table('/andon/andonDetail').find({ id: body.id as number })
    if (handling && ['修复', '换新'].includes(String(body.tempMeasure)))
      db.table('/ma/maEquPart').update(
        {
          equipmentName: handling.breakdownEquipment,
          systemName: handling.breakdownSystem,
          partName: handling.breakdownPart,
        },
        { lastRepairTime: Date.now() },
      )
    return answer
  },

  /** No number stands for whoever hears nothing now: his caller is told so. */
  'GET /andon/andonResponder': ({ db, hears, list }) => {
    const numbers = new Map(db.table('/rbac/user').rows.map(({ id, deviceId }) => [String(id), deviceId]))
    const numberOf = (userId: unknown) => {
      const number = numbers.get(String(userId)) || 'own-'
      return number.startsWith('own-') && !hears(userId as Id) ? null : number
    }
    return list('/andon/andonResponder', { show: row => ({ ...row, deviceId: numberOf(row.responderId) }) })
  },
}
