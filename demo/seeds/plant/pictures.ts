import type { Db } from '../../db.ts'
import { box, circle, png, ring } from '../png.ts'
import type { Layer } from '../png.ts'
import { plantId } from './organisation.ts'

const gear = (x: number, y: number, size: number, colour: string, hole: string): Layer[] => [
  ...[0, 45, 90, 135].map((turn): Layer => [box(x, y, size * 0.42, size * 2.5, 4, turn), colour]),
  [circle(x, y, size), colour],
  [circle(x, y, size * 0.42), hole],
]

const machine: Layer[] = [
  [box(160, 214, 280, 12, 2), '#8c8c8c'],
  [box(160, 140, 200, 140, 8), '#d9dde3'],
  [box(130, 126, 118, 84, 6), '#35506e'],
  [box(130, 110, 22, 40, 3), '#9fb3c8'],
  [box(130, 150, 70, 10, 2), '#9fb3c8'],
  [box(224, 112, 46, 34, 4), '#1890ff'],
  [circle(212, 150, 7), '#52c41a'],
  [circle(234, 150, 7), '#f5222d'],
  [box(90, 58, 8, 30, 0), '#8c8c8c'],
  [circle(90, 40, 26), '#f7a8a4'],
  [box(90, 40, 24, 30, 6), '#f5222d'],
]

const pump = (body: string): Layer[] => [
  [box(160, 214, 280, 12, 2), '#a9907a'],
  [box(226, 92, 40, 90, 6), '#7d8894'],
  [circle(140, 136, 74), body],
  [ring(140, 136, 60, 4), '#ffffff'],
  [circle(140, 136, 34), '#7d8894'],
  [circle(140, 136, 12), '#e8ecf0'],
  [box(212, 150, 70, 44, 6), body],
  [box(140, 214, 120, 14, 3), '#59636e'],
  ...[-50, 50].flatMap((x): Layer[] => [-50, 50].map((y): Layer => [circle(140 + x, 136 + y, 6), '#e8ecf0'])),
]

const motor: Layer[] = [
  [box(160, 214, 280, 12, 2), '#a9907a'],
  [box(160, 134, 150, 110, 16), '#49637d'],
  ...[105, 127, 149, 171, 193, 215].map((x): Layer => [box(x, 134, 8, 96, 2), '#6d8aa6']),
  [box(252, 134, 50, 16, 3), '#c3ccd5'],
  [box(82, 134, 16, 90, 6), '#2f4358'],
  [box(160, 200, 110, 16, 3), '#2f4358'],
]

const bench: Layer[] = [
  [box(160, 196, 300, 16, 2), '#c9a06c'],
  [box(56, 168, 56, 40, 4), '#1890ff'],
  [box(264, 168, 56, 40, 4), '#faad14'],
  [circle(160, 144, 42), '#59636e'],
  [circle(160, 144, 26), '#c3ccd5'],
  [box(160, 62, 12, 56, 3), '#f5222d'],
  [box(150, 88, 12, 30, 3, -45), '#f5222d'],
  [box(170, 88, 12, 30, 3, 45), '#f5222d'],
]

const room: Layer[] = [
  [box(160, 70, 170, 80, 4), '#27343f'],
  [box(160, 70, 156, 66, 2), '#69c0ff'],
  [box(130, 82, 14, 30, 0), '#ffffff'],
  [box(160, 74, 14, 46, 0), '#ffffff'],
  [box(190, 66, 14, 62, 0), '#ffffff'],
  [box(160, 186, 240, 40, 20), '#a9794a'],
  ...[70, 130, 190, 250].map((x): Layer => [box(x, 222, 36, 24, 8), '#49637d']),
]

/** Somebody at a board, and those who listen: three times as wide as high, as a poster. */
const lesson = (board: string, clothes: string) => () =>
  png(720, 240, '#e6f1fb', [
    [box(360, 222, 720, 40, 0), '#c9a06c'],
    [box(500, 92, 300, 140, 6), '#59636e'],
    [box(500, 92, 284, 124, 3), board],
    ...[430, 470, 510, 550].map((x, bar): Layer => [box(x, 130 - bar * 12, 22, 30 + bar * 24, 2), '#ffffff']),
    [box(310, 190, 84, 110, 30), clothes],
    [circle(310, 104, 32), '#f0c8a4'],
    [box(310, 78, 62, 24, 12), '#2c2c2c'],
    [box(362, 138, 70, 12, 6, -24), '#f0c8a4'],
    ...[60, 130, 200].flatMap((x): Layer[] => [
      [box(x, 226, 54, 60, 20), '#1890ff'],
      [circle(x, 178, 20), '#f5d3b3'],
      [box(x, 162, 40, 16, 8), '#3b2a23'],
    ]),
  ])

const face = (skin: string, hair: string, clothes: string, long: boolean): Layer[] => [
  ...(long ? [[box(120, 116, 108, 130, 46), hair] as Layer] : []),
  [box(120, 226, 170, 100, 44), clothes],
  [box(120, 166, 32, 40, 10), skin],
  [circle(120, 106, 46), skin],
  [box(120, 68, 88, 32, 16), hair],
  [circle(103, 108, 4), '#333333'],
  [circle(137, 108, 4), '#333333'],
  [box(120, 130, 22, 4, 2), '#b5524a'],
]

/** A piece of metal seen close up, its flaw marked with a pen. */
const flawed = (x: number, y: number, size: number, flaw: Layer[]) => () =>
  png(320, 240, '#a9907a', [
    [box(160, 120, 268, 188, 14), '#b8c0c8'],
    [box(160, 120, 256, 176, 10), '#cfd6dc'],
    ...[56, 264].flatMap((hole): Layer[] => [
      [circle(hole, 120, 16), '#98a2ac'],
      [circle(hole, 120, 10), '#4c5560'],
    ]),
    ...flaw,
    [ring(x, y, size, 3), '#f5222d'],
  ])

const flaws = {
  scratch: flawed(150, 104, 62, [
    [box(150, 104, 104, 2, 1, -24), '#5b646d'],
    [box(156, 110, 70, 1, 0, -22), '#7d8894'],
  ]),
  dent: flawed(206, 60, 36, [
    [circle(206, 60, 17), '#8a949e'],
    [circle(209, 63, 13), '#a4aeb7'],
    [circle(212, 66, 7), '#c4ccd3'],
  ]),
  pinholes: flawed(
    140,
    140,
    44,
    [122, 136, 150, 158, 130, 146].map((x, hole): Layer => [
      circle(x, 126 + ((hole * 22) % 38), 2 + (hole % 3)),
      '#3b434c',
    ]),
  ),
  blisters: flawed(
    170,
    118,
    58,
    [146, 176, 190, 160, 138].flatMap((x, place): Layer[] => {
      const y = 92 + ((place * 34) % 56)
      return [
        [circle(x, y, 7 + place * 1.5), '#a4aeb7'],
        [circle(x - 2, y - 2, 5 + place), '#e6ebef'],
      ]
    }),
  ),
  skewedLabel: flawed(160, 120, 78, [
    [box(160, 120, 104, 60, 4, 11), '#ffffff'],
    ...[-34, -22, -14, -2, 8, 22, 32].map((x, bar): Layer => [
      box(160 + x, 120 + x * 0.19, bar % 2 ? 3 : 6, 36, 0, 11),
      '#27343f',
    ]),
  ]),
}

const scenes = {
  machine: ['Andon', () => png(320, 240, '#eef2f6', machine)],
  repair: [
    'Andon',
    () =>
      png(320, 240, '#e6ebf0', [
        ...gear(120, 130, 56, '#7d8894', '#e6ebf0'),
        ...gear(224, 92, 36, '#1890ff', '#e6ebf0'),
        [box(214, 178, 130, 18, 8, 35), '#faad14'],
      ]),
  ],
  pump: ['Andon', () => png(320, 240, '#f3efe9', [...pump('#3a9bdc'), [box(110, 96, 56, 4, 2, 30), '#f5222d']])],
  smallPump: ['prdWI', () => png(320, 240, '#f3efe9', pump('#3a9bdc'))],
  largePump: ['prdWI', () => png(320, 240, '#f3efe9', pump('#2b7a78'))],
  motor: ['prdWI', () => png(320, 240, '#f3efe9', motor)],
  bench: ['prdWI', () => png(320, 240, '#f4f6f8', bench)],
  scratch: ['SurfaceFlaw', flaws.scratch],
  dent: ['SurfaceFlaw', flaws.dent],
  pinholes: ['SurfaceFlaw', flaws.pinholes],
  blisters: ['SurfaceFlaw', flaws.blisters],
  skewedLabel: ['SurfaceFlaw', flaws.skewedLabel],
  lesson: ['TutorPolicy', lesson('#2b7a78', '#f5222d')],
  practice: ['TutorPolicy', lesson('#35506e', '#fa8c16')],
  room: ['MeetingRoom', () => png(320, 240, '#eef2f6', room)],
  man: ['Employee', () => png(240, 240, '#cfe3f5', face('#f0c8a4', '#2c2c2c', '#3a6ea5', false))],
  woman: ['Employee', () => png(240, 240, '#f5dfe3', face('#f5d3b3', '#3b2a23', '#c2576b', true))],
} satisfies Record<string, [folder: string, () => Buffer]>

export type Picture = keyof typeof scenes

const painted = new Map<Picture, Uint8Array<ArrayBuffer>>()
const taken = new WeakMap<Db, number>()

/**
 * Stores a picture and answers its key. Each has a key of its own, as if somebody had taken it: the app
 * deletes the pictures that it drops.
 */
export const photo = (db: Db, name: Picture) => {
  const [folder, paint] = scenes[name]
  const number = (taken.get(db) ?? 0) + 1
  taken.set(db, number)
  const key = `${plantId}/${folder}/20260901/080000/${number}.png`
  db.bucket.samples.set(key, () => {
    const picture = painted.get(name) ?? new Uint8Array(paint())
    painted.set(name, picture)
    return picture
  })
  return key
}
