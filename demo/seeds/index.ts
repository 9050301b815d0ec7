import type { Seed } from '../db.ts'

/** A first account to sign in with and one of each unit. */
const plant: Seed = db => {
  const plantId = 'orvane-suzhou-01'
  db.table('/orgM/org').insertAll([
    { id: 1, orgName: '苏州工厂', parentId: 0, orgType: 4, status: 1, plantId },
    { id: 2, orgName: '总装车间', parentId: 1, orgType: 5, status: 1, plantId },
    { id: 3, orgName: '总装一线', parentId: 2, orgType: 6, status: 1, plantId },
  ])
  db.table('/rbac/user').insert({
    id: 1,
    username: 'admin',
    password: '123456',
    realName: '孙丽',
    mobile: '13800000001',
  })
  db.table('/hr/employee').insert({
    userId: 1,
    realName: '孙丽',
    orgId: 2,
    departmentId: 2,
    departmentName: '总装车间',
  })
}

/** What the backend can start with, by name. */
export const seeds: Record<string, Seed> = { plant }
