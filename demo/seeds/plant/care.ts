/*
 * Expands each item of the care list into dated plan entries around today, with an owner and,
 * where the work is done, a report. The care list must be filled first. Variation comes from the
 * position of an item in that list, not from chance.
 */
import type { Seed } from '../../db.ts'
import { clock } from '../time.ts'
import { photo } from './pictures.ts'
import { person, staff } from './staff.ts'

/** Days from one time to the next, and how many times lie behind and ahead. */
const rhythms: Record<string, [days: number, behind: number, ahead: number]> = {
  每日: [1, 10, 7],
  每周: [7, 10, 10],
  每月: [30, 6, 6],
  每季度: [91, 2, 4],
}

/**
 * Without a photo the list still has one entry, whose url is null.
 */
const photos = (url: string | null) => JSON.stringify([{ url }])

/** Operators look after their machine every day, technicians do the rest. Some of today's work is always left. */
export const care: Seed = db => {
  const { now, at } = clock(Date.now())
  db.table('/ma/maEcList').rows.forEach((item, place) => {
    // A frequency missing from the table above would make this line throw.
    const [step, behind, ahead] = rhythms[item.checkFrequency!]!
    const isPump = item.lineName === '水泵总装线'
    const operator = staff.find(({ line, station }) => line && station === item.opStation)
    const technician = isPump ? person('repair') : staff.find(({ name }) => name === '马俊杰')
    const owner = (step === 1 ? operator : technician)?.name
    const start = step === 1 ? 8 : 9 + (place % 16) / 2
    for (let turn = -behind; turn <= ahead; turn++) {
      // Days ago, negative when ahead. The offset spreads items over the week: the weekly item at
      // place 3 falls 10 days back for turn -1 and 4 days ahead for turn 1.
      const days = -step * turn + (place % Math.min(step, 7))
      const ecStart = at(days, start)
      const ecEnd = ecStart + 60_000 * item.needTime!
      // Only work whose end has passed can be done. Of earlier days about one in nine stays open,
      // of today every second item.
      const isDone = ecEnd < now && (days > 0 ? (place + days) % 9 > 0 : place % 2 > 0)
      const hasPhotos = isDone && days < 8 && place % 4 === 1
      db.table('/ma/maEcPlan').insert({
        ecListId: item.id,
        owner,
        ecDay: at(days, 12),
        ecStart,
        ecEnd,
        status: isDone ? 1 : 0,
        ...(isDone && {
          checkReport: (place + turn) % 5 ? `已检查：${item.checkItems}` : `发现异常，已处理：${item.repairMethod}`,
          ecPicBefore: photos(hasPhotos ? photo(db, 'machine') : null),
          ecPicAfter: photos(hasPhotos ? photo(db, 'repair') : null),
        }),
      })
    }
  })
}
