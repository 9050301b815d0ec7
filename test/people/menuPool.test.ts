/*
 * Checks the functions behind the menu picker, which hold the choice as groups, each with a
 * parent's name and the children picked below it. They return a new pool and leave the given one
 * alone: `inStock` goes into `deep` and is still expected unchanged in the table.
 */
import type { MenuPoolGroup } from '../../src/records/people'
import { countOf, isPicked, isTaken, menuIds, pickBelow, pickWhole, takeOut } from '../../src/screens/people/menuPool'

const stock = { id: '12', name: '物料管理' }
const raw = { id: '12003', name: '原材料仓' }
const line = { id: '12005', name: '线边超市' }
const draw = { id: '12003002', name: '原材料领用' }

const short = (pool: MenuPoolGroup[]) =>
  pool.map(({ parentName, childrenList }) => `${parentName}: ${childrenList.map(({ name }) => name).join(' ')}`)

const inStock = pickBelow(pickBelow([], '物料管理', raw), '物料管理', line)
const deep = pickBelow(inStock, '原材料仓', draw)

test.each<[string, MenuPoolGroup[], string[]]>([
  ['one after the other', inStock, ['物料管理: 原材料仓 线边超市']],
  ['the same twice', pickBelow(inStock, '物料管理', raw), ['物料管理: 原材料仓 线边超市']],
  ['a level deeper', deep, ['物料管理: 原材料仓 线边超市', '原材料仓: 原材料领用']],
  ['the whole after its parts', pickWhole(deep, stock), ['物料管理: 物料管理', '原材料仓: 原材料领用']],
  ['a part after the whole', pickBelow(pickWhole([], stock), '物料管理', raw), ['物料管理: 物料管理']],
  ['one taken out', takeOut(deep, '物料管理', raw), ['物料管理: 线边超市', '原材料仓: 原材料领用']],
  ['the last one taken out', takeOut(deep, '原材料仓', draw), ['物料管理: 原材料仓 线边超市']],
])('picks %s', (_, pool, groups) => {
  expect(short(pool)).toEqual(groups)
})

test('what is picked is marked, counted and sent once', () => {
  const pool = pickBelow([], '原材料仓', draw)
  // A menu is already taken when something below it is picked, but picked only when chosen itself.
  expect([isTaken(pool, raw), isPicked(pool, raw), isPicked(pool, draw), isTaken(pool, line)]).toEqual([
    true,
    false,
    true,
    false,
  ])
  // The same menu under two parents counts twice in `countOf`, giving 4, while `menuIds` sends its
  // id once.
  const twice = pickBelow(deep, '别处', draw)
  expect([countOf(twice), menuIds(twice)]).toEqual([4, ['12003', '12005', '12003002']])
})
