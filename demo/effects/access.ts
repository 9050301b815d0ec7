import { sameId, type Id } from '../../src/records/fields.ts'
import { isLocked } from '../accounts.ts'
import type { Db } from '../db.ts'
import type { Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'

const menuPath = '/rbac/user/myMenuList'

/** What the roles of an account let it do: a menu comes with those below it. */
const rightsOf = (db: Db, userId: Id) => {
  const roles = db.table('/rbac/userRole').where({ userId })
  const grants = db.table('/rbac/roleMenu').where(grant => roles.some(({ roleId }) => sameId(roleId, grant.roleId)))
  const granted = new Set(grants.map(({ menuId }) => menuId))
  const menus = db.table(menuPath).rows
  const parents = new Map(menus.map(({ id, parentId }) => [String(id), parentId]))
  const has = (id: string | null | undefined): boolean => !!id && (granted.has(id) || has(parents.get(id)))
  const may = (menuName: string) => menus.some(({ id, name }) => name === menuName && has(String(id)))
  return { has, may, parents }
}

export const may = ({ db, user }: Context, menuName: string) => rightsOf(db, user.id).may(menuName)

export const need = (context: Context, menuName: string) => {
  if (!may(context, menuName)) throw new Refusal(`您的账户没有“${menuName}”的权限`, 403)
}

/** The menus that somebody can give to a role. */
const grantable = (db: Db) => {
  const accounts = db.table('/rbac/user').where(account => !isLocked(account))
  const givers = accounts.map(({ id }) => rightsOf(db, id)).filter(({ may }) => may('权限管理'))
  return db.table(menuPath).where(({ id }) => givers.some(({ has }) => has(String(id))))
}

/** Who may sign in, and who may do what, is not for everybody to change. */
const forThoseWith = (menuName: string, effects: Effects): Effects =>
  Object.fromEntries(
    Object.entries(effects).map(([operation, effect]) => [
      operation,
      context => {
        need(context, menuName)
        const { db } = context
        const before = grantable(db)
        const answer = effect(context)
        // nobody gives what he lacks: the last one who has it must not lose it
        const left = grantable(db)
        const isLost = before.some(({ id }) => !left.some(menu => sameId(menu.id, id)))
        if (isLost) throw new Refusal('这些权限此后将无人能再授予')
        return answer
      },
    ]),
  )

const listed = (ids: unknown) => {
  if (!Array.isArray(ids)) throw new Refusal('请选择要授予的权限')
  return [...new Set(ids.map(String))]
}

/** A deleted role or account leaves no grants behind. */
const dropGrants = (db: Db) => {
  const ids = (rows: readonly { id: Id }[]) => new Set(rows.map(({ id }) => String(id)))
  const [roles, users] = [ids(db.table('/rbac/role').rows), ids(db.table('/rbac/user').rows)]
  db.table('/rbac/roleMenu').remove(({ roleId }) => !roles.has(String(roleId)))
  db.table('/rbac/userRole').remove(({ roleId, userId }) => !roles.has(String(roleId)) || !users.has(String(userId)))
}

const nameFrom = (db: Db, { id, username }: Context['body']) => {
  const name = String(username ?? '')
  if (!name) throw new Refusal('请填写用户账号')
  const owner = db.table('/rbac/user').find({ username: name })
  if (owner && !sameId(owner.id, id as Id)) throw new Refusal('已有相同用户名')
  return name
}

/** Codes for the sign-in go to a number: who had that of a colleague would keep him out. */
export const needOwnNumbers = (db: Db) => {
  const reached = db.table('/rbac/user').where(account => !!account.mobile && !isLocked(account))
  if (new Set(reached.map(({ mobile }) => mobile)).size < reached.length) throw new Refusal('该手机号已被其他账户使用')
}

const accounts = forThoseWith('账户管理', {
  'POST /rbac/user': ({ db, body }) => {
    if (!body.password) throw new Refusal('请填写用户密码')
    const username = nameFrom(db, body)
    const { id } = db.table('/rbac/user').insert({ accountNonLocked: true, ...body, username })
    // whoever gets an account gets a file with it: the personnel office fills in the rest
    const { realName, mobile } = body as Record<string, string>
    const file = { userId: id, userName: username, realName: realName || username, mobile }
    const { id: employeeId } = db.table('/hr/employee').insert(file)
    db.table('/rbac/user').update({ id }, { employeeId })
    needOwnNumbers(db)
    return { code: 200, id }
  },

  'PUT /rbac/user': ({ db, user, body, next }) => {
    const locks = isLocked(body)
    if (locks && sameId(user.id, body.id as Id)) throw new Refusal('不能锁定自己的账户')
    if ('username' in body) body.username = nameFrom(db, body)
    // whoever opens an account may find a slip in the name before he goes on
    const { realName, mobile } = body as Record<string, string | undefined>
    db.table('/hr/employee').update(
      { userId: body.id as Id },
      { ...(realName && { realName }), ...(mobile && { mobile }) },
    )
    // the phone of somebody who has left must not go on ringing
    if (locks) body.deviceId = ''
    const answer = next()
    needOwnNumbers(db)
    return answer
  },

  'DELETE /rbac/user': ({ db, user, next }) => {
    const answer = next()
    if (!db.table('/rbac/user').find({ id: user.id })) throw new Refusal('不能删除自己的账户')
    dropGrants(db)
    return answer
  },

  'POST /rbac/userRole/batch': ({ db, body }) => {
    const account = db.table('/rbac/user').find({ id: body.id as Id })
    if (!account) throw new Refusal('账户不存在', 404)
    const grants = db.table('/rbac/userRole')
    for (const roleId of listed(body.roleIdList)) {
      const role = db.table('/rbac/role').find({ id: roleId })
      if (!role) throw new Refusal('角色不存在，请刷新', 404)
      const grant = { userId: account.id, roleId: role.id }
      if (!grants.find(grant)) grants.insert({ ...grant, roleName: role.roleName })
    }
    return { code: 200 }
  },

  'DELETE /rbac/userRole': ({ next }) => next(),
})

const roles = forThoseWith('权限管理', {
  'POST /rbac/role': ({ next }) => next(),

  'PUT /rbac/role': ({ db, body, next }) => {
    const answer = next()
    const id = body.id as Id
    const { roleName } = db.table('/rbac/role').find({ id })!
    db.table('/rbac/userRole').update({ roleId: id }, { roleName })
    return answer
  },

  'DELETE /rbac/role': ({ db, next }) => {
    const answer = next()
    dropGrants(db)
    return answer
  },

  'POST /rbac/roleMenu': context => {
    const { db, body } = context
    const role = db.table('/rbac/role').find({ id: body.id as Id })
    if (!role) throw new Refusal('角色不存在，请刷新', 404)
    const { has } = rightsOf(db, context.user.id)
    const grants = db.table('/rbac/roleMenu')
    for (const menuId of listed(body.menuIdList)) {
      const menu = db.table(menuPath).find({ id: menuId })
      if (!menu || !has(menuId)) throw new Refusal(`您自己没有“${menu?.name ?? menuId}”的权限，不能授予`, 403)
      const grant = { roleId: role.id, menuId }
      if (!grants.find(grant)) grants.insert({ ...grant, menuName: menu.name, plantId: String(body.plantId ?? '') })
    }
    return { code: 200 }
  },

  'DELETE /rbac/roleMenu': ({ next }) => next(),
})

/** Grants come and go by the operations above only, and the menus are those of the app. */
const closed: Effects = Object.fromEntries(
  ['POST /rbac/userRole', 'PUT /rbac/userRole', 'PUT /rbac/roleMenu']
    .concat(['POST', 'PUT', 'DELETE'].map(method => `${method} ${menuPath}`))
    .map(operation => [
      operation,
      () => {
        throw new Refusal('没有这个接口', 404)
      },
    ]),
)

export const access: Effects = {
  ...accounts,
  ...roles,
  ...closed,

  /** Identity cards are for whoever keeps the accounts; by a name or a number everybody finds a colleague. */
  'GET /rbac/user': context => {
    const keeps = may(context, '账户管理')
    return context.list('/rbac/user', {
      seen: account =>
        keeps || sameId(account.id, context.user.id)
          ? account
          : { ...account, idNo: null, email: null, deviceId: null },
    })
  },

  /** The menus that the caller has, and those on the way to them. */
  'GET /rbac/user/myMenuList': context => {
    const { has, parents } = rightsOf(context.db, context.user.id)
    const shown = new Set<string>()
    for (const id of parents.keys())
      for (let menu: string | null | undefined = has(id) ? id : null; menu; menu = parents.get(menu)) shown.add(menu)
    return context.list(menuPath, { where: ({ id }) => shown.has(String(id)) })
  },
}
