import type { Effects } from '../effect.ts'
import { opens } from '../password.ts'
import { Refusal } from '../refusal.ts'

export const people: Effects = {
  'PUT /rbac/user/deviceId': ({ db, user, body }) => {
    const users = db.table('/rbac/user')
    const deviceId = String(body.deviceId ?? '')
    // a phone that changed hands must not go on ringing for the one before
    if (deviceId) users.update({ deviceId }, { deviceId: '' })
    return { code: 200, rows: users.update({ id: user.id }, { deviceId }) }
  },

  'POST /rbac/user/password': ({ db, user, body: { password, newPassword } }) => {
    if (!opens(String(password ?? ''), user.password)) throw new Refusal('当前密码不正确')
    if (typeof newPassword !== 'string' || !newPassword) throw new Refusal('新密码不能为空')
    return { code: 200, rows: db.table('/rbac/user').update({ id: user.id }, { password: newPassword }) }
  },

  'PUT /hr/employee/me': ({ db, user, body }) => {
    const { gender, birthday, headImgUrl, mobile } = body
    const rows = db.table('/hr/employee').update({ userId: user.id }, {
      gender,
      birthday,
      headImgUrl,
      mobile,
    } as Partial<typeof body>)
    if (!rows) throw new Refusal('没有找到您的人事档案', 404)
    return { code: 200, rows }
  },

  'GET /hr/employee/headCount': ({ db }) => {
    // who is new may not have one yet
    const members = db.table('/hr/employee').where(({ departmentName }) => !!departmentName)
    const departments = Map.groupBy(members, ({ departmentName }) => departmentName)
    return {
      code: 200,
      dataSource: [...departments].map(([departmentName, staff]) => ({ departmentName, headCount: staff.length })),
    }
  },

  'GET /hr/employee/sub': ({ db, user, list }) =>
    list('/hr/employee', {
      where: ({ managerId }) => String(managerId) === String(user.id),
      show: employee => ({
        ...employee,
        isSetOrgKpi: db
          .table('/kpi/kpiEmployee')
          .find(({ userId, isSetOrgKpi }) => !!isSetOrgKpi && String(userId) === String(employee.userId))
          ? 1
          : 0,
      }),
    }),

  'DELETE /hr/employee': ({ db, next }) => {
    const answer = next()
    const files = db.table('/hr/employee')
    for (const { id, employeeId } of db.table('/rbac/user').rows)
      if (employeeId && !files.find({ id: employeeId })) db.table('/rbac/user').update({ id }, { employeeId: null })
    return answer
  },

  'POST /orgM/org': ({ db, body, next }) => {
    if (!body.orgName) throw new Refusal('请填写组织名称')
    Object.assign(body, { status: 1, plantId: db.table('/orgM/org').rows[0]?.plantId })
    return next()
  },
}
