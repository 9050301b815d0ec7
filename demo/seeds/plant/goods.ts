/*
 * Sets up the plant's catalogue: who supplies it, what it buys, the motors and pumps it makes and
 * what goes into each of them. The parts are typed in once and then spread into numbered articles,
 * one for each motor size where size matters. Recipes pick from those articles by line and by
 * motor power. Numbers, supplier ids and delivery stops all come from positions in the lists, so
 * the order of entries is part of the data.
 */
import { lines } from './organisation.ts'
import type { Line } from './organisation.ts'

/**
 * An article's supplierId is the place of its key here plus one, so castings is 1 and tools 7. A
 * key put in between renumbers those after it.
 */
export const suppliers = {
  castings: '瑞丰精密压铸有限公司',
  magnets: '宏磁材料科技有限公司',
  electronics: '芯禾电子有限公司',
  standard: '永固紧固件有限公司',
  rubber: '卓密橡塑制品有限公司',
  packaging: '佳美包装材料有限公司',
  tools: '利安工业品超市',
} as const
type Supplier = keyof typeof suppliers

/** A bought part and where the lines use it. `sizes` lists one article for each motor size. */
type Part = {
  name: string
  unit: string
  /** Yuan. */
  cost: number
  supplier: Supplier
  line: Line
  station: string
  /**
   * In the part's own unit for one product, so it may be a fraction: 0.18 kilograms of wire, or
   * 0.1 of a carton when ten pumps share one.
   */
  amount: number
  sizes?: true
}

/**
 * The position of an entry goes into its article number and stop. Add new parts at the end, or the
 * numbers of later ones shift.
 */
const parts: Part[] = [
  {
    name: '定子铁芯',
    unit: '件',
    cost: 9.8,
    supplier: 'magnets',
    line: 'motor',
    station: '定子压装',
    amount: 1,
    sizes: true,
  },
  { name: '绝缘骨架', unit: '件', cost: 1.6, supplier: 'rubber', line: 'motor', station: '定子压装', amount: 2 },
  { name: '漆包铜线', unit: '千克', cost: 72, supplier: 'magnets', line: 'motor', station: '绕组焊接', amount: 0.18 },
  {
    name: '转子磁钢',
    unit: '件',
    cost: 14.5,
    supplier: 'magnets',
    line: 'motor',
    station: '转子动平衡',
    amount: 1,
    sizes: true,
  },
  { name: '深沟球轴承', unit: '件', cost: 2.4, supplier: 'standard', line: 'motor', station: '轴承压入', amount: 2 },
  {
    name: '电机端盖',
    unit: '件',
    cost: 6.2,
    supplier: 'castings',
    line: 'motor',
    station: '电机合装',
    amount: 1,
    sizes: true,
  },
  { name: '电机标签', unit: '张', cost: 0.05, supplier: 'packaging', line: 'motor', station: '电机下线', amount: 1 },
  {
    name: '水泵壳体',
    unit: '件',
    cost: 18.6,
    supplier: 'castings',
    line: 'pump',
    station: '壳体上线',
    amount: 1,
    sizes: true,
  },
  {
    name: '叶轮',
    unit: '件',
    cost: 3.8,
    supplier: 'rubber',
    line: 'pump',
    station: '叶轮装配',
    amount: 1,
    sizes: true,
  },
  { name: 'O型密封圈', unit: '件', cost: 0.35, supplier: 'rubber', line: 'pump', station: '密封圈装配', amount: 2 },
  {
    name: '控制板',
    unit: '件',
    cost: 36,
    supplier: 'electronics',
    line: 'pump',
    station: '控制板装配',
    amount: 1,
    sizes: true,
  },
  {
    name: '内六角螺钉M4×12',
    unit: '颗',
    cost: 0.06,
    supplier: 'standard',
    line: 'pump',
    station: '螺钉锁付',
    amount: 6,
  },
  { name: '水嘴防尘帽', unit: '件', cost: 0.08, supplier: 'rubber', line: 'pump', station: '性能测试', amount: 2 },
  { name: '包装纸箱', unit: '个', cost: 4.2, supplier: 'packaging', line: 'pump', station: '包装下线', amount: 0.1 },
]

/**
 * Stops leave room for three sizes of a part; with a fourth, its stop would coincide with the next
 * part's first one.
 */
const motorSizes = [60, 120, 200]

export const motors = motorSizes.map((power, place) => ({
  nb: `2000${place + 1}`,
  name: `无刷电机BM-${power}`,
  unit: '台',
  power,
  cost: 48 + 0.12 * power,
}))

/**
 * Two neighbouring pumps share a motor: 60 and 80 take the first, 120 and 150 the second, 200 and
 * 240 the third. A seventh pump would find no motor.
 */
export const pumps = [60, 80, 120, 150, 200, 240].map((power, place) => ({
  nb: `1000${place + 1}`,
  name: `电子水泵EWP-${power}`,
  unit: '台',
  motor: motors[Math.floor(place / 2)]!,
  /** Yuan. */
  price: 168 + 0.6 * power,
}))

/** Every bought article: number, name, and for which motor size when it does not fit all. */
export const materials = parts.flatMap((part, kind) =>
  (part.sizes ? motorSizes : [undefined]).map((power, place) => ({
    ...part,
    nb: `${30001 + kind * 10 + place}`,
    name: power ? `${part.name}-${power}` : part.name,
    supplierName: suppliers[part.supplier],
    supplierId: Object.keys(suppliers).indexOf(part.supplier) + 1,
    power,
    /** The stop of the tugger train at which the line gets it. */
    site: lines[part.line].id * 100 + kind * 3 + place + 1,
  })),
)
export type Material = (typeof materials)[number]

/** What goes into one pump or motor, station by station. */
export const recipes = [
  ...motors.map(product => ({ product, line: lines.motor, power: product.power, make: undefined })),
  ...pumps.map(product => ({ product, line: lines.pump, power: product.motor.power, make: product.motor })),
].map(recipe => ({
  ...recipe,
  children: materials.filter(
    part => lines[part.line] === recipe.line && (part.power === undefined || part.power === recipe.power),
  ),
}))
