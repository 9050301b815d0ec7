import { lines } from '../../demo/seeds/plant/organisation.ts'
import { type Code, writeCode } from '../../src/records/codes.ts'
import type { Phone } from './phone.ts'

export const stationCode = (opStation: string, more: Partial<Code<'station'>> = {}) =>
  writeCode('station', { lineId: lines.pump.id, opStation, isHead: 3, workFlag: 1, ...more })

/** Scans the station that the camera sees and goes on until its production begins. */
export const goToWork = async (phone: Phone) => {
  await phone.tap('工作')
  await phone.tap('扫码')
  await phone.see('当班生产计划')
  await phone.tap('下一步')
  await phone.see('启动')
  await phone.tap('下一步')
  await phone.see('追溯二维码')
}
