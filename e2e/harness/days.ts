import type { Phone } from './phone.ts'

/** The midnight that opens a day so much later. In the evening nothing of today can be booked any more. */
export const dayIn = (days: number) => {
  const now = new Date()
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + days)
}

/** Turns the wheels behind a field to a day, and to an hour of it where they have one. */
export const pickDay = async (phone: Phone, field: string | RegExp, day: Date, hour?: number) => {
  await phone.tap(field)
  const parts = [`${day.getFullYear()}年`, `${day.getMonth() + 1}月`, `${day.getDate()}日`]
  if (hour !== undefined) parts.push(`${hour}时`, '0分')
  for (const part of parts) await phone.page.getByText(part, { exact: true }).tap()
  await phone.tap('确定')
}
