/*
 * Pure functions over the pool, a list of groups that each hold a parent's name and the menus
 * picked under it. Picking and taking out return a new pool and leave the given one as it was; the
 * other functions answer questions about it. Groups are found by parent name, so that name serves
 * as the key.
 */
import type { MenuNode, MenuPoolGroup } from '../../records/people'

type Pool = readonly MenuPoolGroup[]
type Node = Pick<MenuNode, 'id' | 'name'>

const entry = ({ id, name }: Node) => ({ id: id ?? '', name: name ?? '' })
const replace = (pool: Pool, parentName: string, childrenList: MenuPoolGroup['childrenList']) =>
  pool.map(group => (group.parentName === parentName ? { parentName, childrenList } : group))
const groupOf = (pool: Pool, name: string | null | undefined) => pool.find(({ parentName }) => parentName === name)

/** A menu of the top level takes the place of what was picked below it. */
export const pickWhole = (pool: Pool, node: Node): MenuPoolGroup[] => {
  const group = { parentName: node.name ?? '', childrenList: [entry(node)] }
  return groupOf(pool, node.name) ? replace(pool, group.parentName, group.childrenList) : [...pool, group]
}

/** Ids of the top level are that short. */
const isTop = (id: unknown) => String(id).length <= 4

export const pickBelow = (pool: Pool, parentName: string, node: Node): MenuPoolGroup[] => {
  const group = groupOf(pool, parentName)
  if (!group) return [...pool, { parentName, childrenList: [entry(node)] }]
  const { childrenList } = group
  // A group whose first id has at most four characters was picked whole and already covers this
  // menu. Without a first entry the id reads as 'undefined', nine characters, and covers nothing.
  const isCovered = isTop(childrenList[0]?.id) || childrenList.some(({ id }) => id === node.id)
  return isCovered ? [...pool] : replace(pool, parentName, [...childrenList, entry(node)])
}

export const isPicked = (pool: Pool, node: Node) => menuIds(pool).includes(node.id ?? '')
/** Picked itself, or something below it. */
export const isTaken = (pool: Pool, node: Node) => isPicked(pool, node) || !!groupOf(pool, node.name)

/**
 * A group that loses its last menu is dropped too, otherwise isTaken would go on marking its
 * parent.
 */
export const takeOut = (pool: Pool, parentName: string, node: Node): MenuPoolGroup[] =>
  replace(pool, parentName, groupOf(pool, parentName)?.childrenList.filter(({ id }) => id !== node.id) ?? []).filter(
    ({ childrenList }) => childrenList.length > 0,
  )

export const countOf = (pool: Pool) => pool.reduce((sum, { childrenList }) => sum + childrenList.length, 0)
/** Each once, in the order of the pool. */
export const menuIds = (pool: Pool) => [
  ...new Set(pool.flatMap(({ childrenList }) => childrenList.map(({ id }) => String(id)))),
]
