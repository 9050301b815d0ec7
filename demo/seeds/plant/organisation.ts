/** A plant that makes water pumps for electric cars: one line builds motors, the next the pumps. */
export const plantId = 'jiahe-plant'

export const plant = { id: 1, orgName: '澜川泵业嘉禾工厂' }

export const departments = {
  production: { id: 11, orgName: '生产部' },
  maintenance: { id: 12, orgName: '设备部' },
  quality: { id: 13, orgName: '质量部' },
  logistics: { id: 14, orgName: '计划物流部' },
  engineering: { id: 15, orgName: '工艺部' },
  purchasing: { id: 16, orgName: '采购部' },
  sales: { id: 17, orgName: '销售部' },
  people: { id: 18, orgName: '人事行政部' },
  finance: { id: 19, orgName: '财务部' },
} as const
export type Department = keyof typeof departments

export const lines = {
  motor: {
    id: 21,
    orgName: '电机装配线',
    stations: ['定子压装', '绕组焊接', '转子动平衡', '轴承压入', '电机合装', '耐压测试', '电机下线'],
  },
  pump: {
    id: 22,
    orgName: '水泵总装线',
    stations: ['壳体上线', '电机装入', '叶轮装配', '密封圈装配', '控制板装配', '螺钉锁付', '性能测试', '包装下线'],
  },
} as const
export type Line = keyof typeof lines

export const orgUnits = [
  { id: plant.id, orgName: plant.orgName, parentId: null, orgType: 4, status: 1, plantId },
  ...Object.values(departments).map(({ id, orgName }) => ({
    id,
    orgName,
    parentId: plant.id,
    orgType: 5,
    status: 1,
    plantId,
  })),
  ...Object.values(lines).map(({ id, orgName }) => ({
    id,
    orgName,
    parentId: departments.production.id,
    orgType: 6,
    status: 1,
    plantId,
  })),
]

export const lineStations = Object.values(lines).flatMap(({ id, orgName, stations }) =>
  stations.map((opName, place) => ({ id: id * 100 + place + 1, lineId: id, lineName: orgName, opName })),
)
