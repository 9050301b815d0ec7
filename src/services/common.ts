/** Half a step goes up, towards the larger number. */
export const newtoFixed = (value: number, digits: number) => {
  const step = 10 ** digits
  return Math.round(value * step) / step
}

const draw = (from: number, to: number) => Math.round(from + (to - from) * Math.random())
const classes = ['09', 'AZ', 'az']

/** Six random letters and digits, to be read out and typed again. */
export const getCode = () =>
  Array.from({ length: 6 }, () => {
    const bounds = classes[draw(0, 2)]
    return String.fromCharCode(draw(bounds.charCodeAt(0), bounds.charCodeAt(1)))
  }).join('')

/** 0, 1, 2 … below n: the stars of a score, the cells of a grid. */
export const creatArrByLength = (n: number) => Array.from({ length: Math.max(0, Math.ceil(n)) }, (_, index) => index)

const radian = Math.PI / 180
const earth = 12742001.5798544

/** The metres between two positions in degrees. */
export const calculateLineDistance = (longitude1: number, latitude1: number, longitude2: number, latitude2: number) => {
  const point = (longitude: number, latitude: number) => [
    Math.cos(latitude * radian) * Math.cos(longitude * radian),
    Math.cos(latitude * radian) * Math.sin(longitude * radian),
    Math.sin(latitude * radian),
  ]
  const other = point(longitude2, latitude2)
  const way = Math.hypot(...point(longitude1, latitude1).map((value, axis) => value - other[axis]))
  return earth * Math.asin(way / 2)
}

/** From the coordinates of Chinese phones and maps to those of the map that punching in and out uses. */
export const gcj02ToBd09 = (latitude: number, longitude: number) => {
  const x = (Math.PI * 3000) / 180
  const z = Math.sqrt(longitude ** 2 + latitude ** 2) + 0.00002 * Math.sin(latitude * x)
  const angle = Math.atan2(latitude, longitude) + 0.000003 * Math.cos(longitude * x)
  return { latitude: z * Math.sin(angle) + 0.006, longitude: z * Math.cos(angle) + 0.0065 }
}

/** Sorts records by one of their fields; what cannot be compared stays where it is. */
export const objectArraySort =
  <K extends string>(key: K) =>
  (a: { [key in K]?: unknown }, b: { [key in K]?: unknown }) => {
    const [one, other] = [a[key] as number, b[key] as number]
    return one < other ? -1 : one > other ? 1 : 0
  }

interface Node {
  childNodeId?: number | string | null
  parentNodeId?: number | string | null
}

/** The records with a child, one for each child; ids come as numbers or as text. */
export const generateChildNodeArr = <R extends Node>(records: readonly R[]) => {
  const seen = new Set<string>()
  return records.filter(({ childNodeId }) => {
    const id = String(childNodeId || '')
    return id !== '' && !seen.has(id) && seen.add(id)
  })
}

export const generateParentNodeArr = (records: readonly Node[]) => [
  ...new Set(records.map(({ parentNodeId }) => parentNodeId)),
]

export const generateNonChildNodeArr = <R extends Node>(records: readonly R[]) =>
  records.filter(({ childNodeId }) => !childNodeId)
