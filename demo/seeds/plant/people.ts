import type { Db, Seed } from '../../db.ts'
import { password } from '../accounts.ts'
import { clock } from '../time.ts'
import { access } from './access.ts'
import { lineStations, lines, orgUnits } from './organisation.ts'
import { photo } from './pictures.ts'
import { staff } from './staff.ts'
import type { Person } from './staff.ts'

/** Whose scores of an improvement weigh most. */
const chiefJudges = ['周国栋', '谢明辉']

/** The accounts and files of some people. */
const employ = (db: Db, members: Person[]) => {
  const { past } = clock(Date.now())
  const joined = (place: number) => past(30 * (members.length - place), 9)
  db.table('/rbac/user').insertAll(
    members.map((member, place) => ({
      gmtCreat: joined(place),
      id: member.userId,
      username: member.account,
      password,
      realName: member.name,
      idNo: `000000${member.birthday.replaceAll('-', '')}${member.id}X`,
      mobile: member.mobile,
      email: `${member.account}@example.com`,
      accountNonLocked: true,
      employeeId: member.id,
    })),
  )
  db.table('/hr/employee').insertAll(
    members.map((member, place) => ({
      gmtCreat: joined(place),
      id: member.id,
      userId: member.userId,
      userName: member.account,
      realName: member.name,
      gender: member.gender,
      birthday: member.birthday,
      mobile: member.mobile,
      headImgUrl: member.gender ? photo(db, 'man') : photo(db, 'woman'),
      orgId: member.line?.id ?? member.department.id,
      departmentId: member.department.id,
      departmentName: member.department.orgName,
      managerId: member.managerId,
      positionCat: member.category,
      positionTitle: member.title,
      positionLevel: member.level,
      isKaizenJudgerMajor: chiefJudges.includes(member.name) ? 1 : 0,
      isDirectLabor: member.direct,
    })),
  )
  access(db)
}

/** The organisation, its lines and stations, and everybody with an account. */
export const people: Seed = db => {
  db.table('/orgM/org').insertAll(orgUnits)
  db.table('/prd/prdLineStation').insertAll(lineStations)
  employ(db, staff)
  const accounts = db.table('/rbac/user')
  // somebody who has left, and the computer of the office, which nobody here may change
  const gmtCreat = clock(Date.now()).past(2000, 9)
  accounts.insert({ gmtCreat, username: 'jh0986', realName: '白志明', accountNonLocked: false })
  accounts.insert({ gmtCreat, username: 'erp', realName: '办公系统接口', accountNonLocked: true, status: 1 })
  // who starts today waits for the rest of his file
  const newcomer = { realName: '林小芳', mobile: '13800000088' }
  const { id: userId } = accounts.insert({ ...newcomer, username: 'linxf', password, accountNonLocked: true })
  const file = db.table('/hr/employee').insert({ ...newcomer, userId, userName: 'linxf' })
  accounts.update({ id: userId }, { employeeId: file.id })
}

/** A plant with one line that nobody has set up yet. */
export const emptyLine: Seed = db => {
  db.table('/orgM/org').insertAll(orgUnits.filter(({ id }) => id !== lines.motor.id))
  employ(
    db,
    staff.filter(({ line }) => line !== lines.motor),
  )
}
