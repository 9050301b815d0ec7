import * as andon from '../../src/services/operations/andon'
import * as attendance from '../../src/services/operations/attendance'
import * as equipment from '../../src/services/operations/equipment'
import * as kaizen from '../../src/services/operations/kaizen'
import * as kpi from '../../src/services/operations/kpi'
import * as meetings from '../../src/services/operations/meetings'
import * as people from '../../src/services/operations/people'
import * as planning from '../../src/services/operations/planning'
import * as production from '../../src/services/operations/production'
import * as purchasing from '../../src/services/operations/purchasing'
import * as quality from '../../src/services/operations/quality'
import * as talent from '../../src/services/operations/talent'
import * as warehouse from '../../src/services/operations/warehouse'
import * as kpiCards from '../../src/services/kpiCards'
import * as objectStore from '../../src/services/objectStore'
import * as session from '../../src/services/session'
import { backend, sent, signIn, writes } from '../backend'
import catalogue from '../fixtures/catalogue.json'

type Operation = (argument?: object) => Promise<unknown>
const areas = [andon, attendance, equipment, kaizen, kpi, meetings, people, planning, production, purchasing, quality]
const operations: Record<string, Operation> = Object.assign(
  {},
  ...areas,
  talent,
  warehouse,
  kpiCards,
  objectStore,
  session,
)

interface Row {
  name: string
  kind: string
  path: string
  method?: string
  needs?: string
  /** This pair comes before the caller's. */
  first?: string
  /** The path without a filter. */
  barePath?: string
  /** The address ends in "?" when there is no filter. */
  alwaysMark?: boolean
}

const key = { ID$eq: 7 }
const page = { LINE_ID$in: [2, 4], current_page: 1, size_page: 10 }
const pageText = 'LINE_ID$in=2%2C4&current_page=1&size_page=10'

/** Arguments with the request that each must lead to, or with nothing where none may be sent. */
const expected = ({
  kind,
  path,
  method = '',
  needs,
  first,
  barePath,
  alwaysMark,
}: Row): [object?, string?, object?][] => {
  const fixed = first ? `${first}&` : ''
  switch (kind) {
    case 'paged':
      return [
        [undefined, `GET ${barePath ?? path}${first ? `?${first}` : ''}`],
        [key, `GET ${path}?${fixed}ID$eq=7`],
        [page, `GET ${path}/page?${fixed}${pageText}`],
      ]
    case 'plain':
      return [
        [undefined, `GET ${path}${alwaysMark ? '?' : ''}`],
        [page, `GET ${path}?${pageText}`],
      ]
    case 'bare':
      return [[key, `GET ${path}`]]
    case 'save':
      return [
        [{ id: 5, name: 'x' }, `PUT ${path}`, { id: 5, name: 'x' }],
        [{ id: 0, name: null }, `POST ${path}`, { id: 0, name: null }],
      ]
    case 'delete':
      return [[key, `DELETE ${path}?ID$eq=7`], [{ ID$eq: undefined }], [{}]]
    case 'putQuery':
      return [[key, `PUT ${path}?ID$eq=7`]]
    case 'json': {
      const body = { id: 5, spareId: 5 }
      return needs ? [[body, `${method} ${path}`, body], [{ [needs]: null }]] : [[{}, `${method} ${path}`, {}]]
    }
    default:
      throw new Error(`Unknown kind ${kind}`)
  }
}

const rows: Row[] = catalogue.operations

test('every operation sends its request', async () => {
  backend()
  signIn()
  const wrong: unknown[] = []
  for (const row of rows.filter(({ kind }) => kind !== 'own')) {
    for (const [argument, request, body] of expected(row)) {
      sent.length = 0
      const answer = await operations[row.name]?.(argument)
      // whoever changes something looks first
      const own = writes().length ? writes() : sent
      const requests = own.map(({ method, url }) => `${method} ${url}`)
      const isRight = request
        ? requests.join() === request && JSON.stringify(own[0]!.body) === JSON.stringify(body) && answer !== undefined
        : requests.length === 0 && answer === undefined
      if (!isRight) wrong.push([row.name, argument, requests, own[0]?.body, 'instead of', request])
    }
  }
  expect(wrong).toEqual([])
  expect(rows.filter(({ name }) => typeof operations[name] !== 'function')).toEqual([])
  expect(rows).toHaveLength(342)
})
