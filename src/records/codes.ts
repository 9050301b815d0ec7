import type { FieldKinds, RecordOf } from './fields'

/**
 * What the plant's QR codes say. They hang on shelves and machines for years, so the numbers, the names
 * of the keys with their spelling, and their order never change.
 */
const location = { lineId: 'id', locationNb: 'id', materialNb: 'text' } satisfies FieldKinds

export const codes = {
  station: {
    qrcodeType: 1,
    fields: { lineId: 'id', opStation: 'text', isHead: 'number', workFlag: 'number' },
  },
  finishedGoods: { qrcodeType: 2, fields: location },
  semiFinished: { qrcodeType: 3, fields: location },
  rawMaterial: { qrcodeType: 4, fields: location },
  consumables: { qrcodeType: 5, fields: location },
  lineSide: { qrcodeType: 6, fields: location },
  returnedGoods: { qrcodeType: 7, fields: location },
  equipment: { qrcodeType: 8, fields: { equipmentId: 'id', equipmentName: 'text' } },
  meetingRoom: { qrcodeType: 9, fields: { roomId: 'id', roomName: 'text' } },
  person: {
    qrcodeType: 10,
    fields: { id: 'id', name: 'text', department: 'text', ImageUrl: 'text', date: 'text' },
  },
  train: { qrcodeType: 11, fields: { trainNb: 'text' } },
  /** Never with an `id`: the tool store takes such a code for a tool that is handed on. */
  tool: { qrcodeType: 12, fields: { ...location, materailName: 'text' } },
  carePoint: { qrcodeType: 13, fields: { ecListId: 'id' } },
  purchaseOrder: { qrcodeType: 14, fields: { purOrderNb: 'text', deliveryAmount: 'number' } },
  incomingFlow: { qrcodeType: 15, fields: { id: 'id' } },
  trace: { qrcodeType: 16, fields: { id: 'id', materialNb: 'text', lineId: 'id' } },
  // Shown on a screen and read by other systems
  meetingCheckIn: { qrcodeType: undefined, fields: { id: 'id', date: 'text' } },
  defectLabel: {
    qrcodeType: undefined,
    fields: {
      lineId: 'id',
      materialNb: 'text',
      materialName: 'text',
      defectType: 'text',
      defectDisc: 'text',
      defectTime: 'time',
    },
  },
} satisfies Record<string, { qrcodeType: number | undefined; fields: FieldKinds }>

/** Where a station stands in its line. */
export const processPositions = { 1: '起始工序', 3: '中间工序', 9: '末尾工序' }
/** Whether a station works by plan or on demand. */
export const workFlags = { 1: '按计划生产', 2: '拉动式生产' }

export type CodeName = keyof typeof codes

type FieldsOf<N extends CodeName> = (typeof codes)[N]['fields']
/** What a code says. A printed one may lack any of its fields. */
export type Code<N extends CodeName> = Pick<RecordOf<FieldsOf<N>>, keyof FieldsOf<N>>

/** The text for a code: a field that is null says so, one that is undefined is left out. */
export const writeCode = <N extends CodeName>(name: N, content: Code<N>) => {
  const { qrcodeType, fields } = codes[name]
  return JSON.stringify({ ...content, qrcodeType }, [...Object.keys(fields), 'qrcodeType'])
}

/** What a scanned text says, whichever kind of code it is; undefined when it is none of the plant's. */
export const readAnyCode = (text: string): ({ qrcodeType?: unknown } & object) | undefined => {
  try {
    const content: unknown = JSON.parse(text, (_, value) => (typeof value === 'string' ? value.trim() : value))
    return content && typeof content === 'object' && !Array.isArray(content) ? content : undefined
  } catch {
    return undefined
  }
}

/** What a scanned code of this kind says; undefined for any other. */
export const readCode = <N extends CodeName>(name: N, text: string): Code<N> | undefined => {
  const content = readAnyCode(text)
  return content && isCode(name, content) ? content : undefined
}

/** Old codes carry their number as text. */
export const isCode = <N extends CodeName>(name: N, content: { qrcodeType?: unknown }): content is Code<N> =>
  Number(content.qrcodeType) === codes[name].qrcodeType
