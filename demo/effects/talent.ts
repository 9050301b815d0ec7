import type { Effects } from '../effect.ts'

export const talent: Effects = {
  'POST /hr/hrCompetencyDemand': ({ db, body }) => ({
    code: 200,
    savedId: db.table('/hr/hrCompetencyDemand').insert({ ...body, status: 0 }).id,
  }),
}
