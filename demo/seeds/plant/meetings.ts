import type { Db, Seed } from '../../db.ts'
import { accounts } from '../accounts.ts'
import type { Account } from '../accounts.ts'
import { clock, day, dice } from '../time.ts'
import { photo } from './pictures.ts'
import { person } from './staff.ts'

const hour = 3_600_000

const rooms = [
  { cname: '启明会议室', ename: 'Qiming', seats: 20, mediaFacility: '投影仪、视频会议', address: '办公楼二层201' },
  { cname: '精益会议室', ename: 'Lean', seats: 8, mediaFacility: '液晶电视、白板', address: '办公楼二层203' },
  { cname: '远航会议室', ename: 'Yuanhang', seats: 40, mediaFacility: '投影仪、音响', address: '办公楼三层301' },
  { cname: '现场看板室', ename: 'Gemba', seats: 6, mediaFacility: '看板、白板', address: '总装车间西侧' },
]
const topics: [topic: string, room: number, from: number, hours: number, host: Account][] = [
  ['生产早会', 3, 8.5, 0.5, 'leader'],
  ['质量周例会', 1, 10, 1, 'quality'],
  ['产销协调会', 0, 13.5, 1.5, 'planner'],
  ['新产品试制评审', 2, 15, 2, 'engineer'],
  ['设备保养计划讨论', 1, 16, 1, 'repair'],
]

const everybody = accounts.map(({ account }) => account)

interface Held {
  topic: string
  /** The place of the room in the list above. */
  room: number
  start: number
  hours: number
  host: Account
  guests: readonly Account[]
}

/**
 * A meeting with its host and guests. What ended yesterday or today waits for its grades, what ended before
 * has them.
 */
const hold = (db: Db, { topic, room, start, hours, host, guests }: Held) => {
  const { now, midnight } = clock(Date.now())
  const end = start + hours * hour
  const isGraded = end < midnight(1)
  const gmtCreat = Math.min(now - hour, start - 3 * day)
  const { id: meetingId } = db.table('/kaizen/kaizenMeeting').insert({
    gmtCreat,
    invitor: person(host).name,
    invitorId: person(host).userId,
    meetingTopic: topic,
    meetingRoom: rooms[room]!.cname,
    meetingStart: start,
    meetingEnd: end,
    status: isGraded ? 3 : 1,
  })
  db.table('/kaizen/kaizenMeetingRecord').insertAll(
    [host, ...guests].map((account, place) => {
      // the host was there; of the others one in twenty was missing, and as many came late
      const turn = (Number(meetingId) + 7 * place) % 20
      const attendanceRecord = place === 0 ? 1 : end > now || turn === 0 ? 0 : turn === 1 ? 2 : 1
      return {
        gmtCreat,
        meetingId,
        inviteeId: person(account).userId,
        inviteeName: person(account).name,
        isAccept: 1,
        isRead: place === 0 || end < now ? 1 : 0,
        attendanceRecord,
        meetingScore: isGraded ? [0.2, 1, 0.8][attendanceRecord] : 0,
        ...(isGraded && attendanceRecord !== 1 && { deductExplain: attendanceRecord ? '; 迟到' : '; 缺席' }),
      }
    }),
  )
}

/** Rooms, the meetings of a year with who was invited, and those that are still to come. */
export const meetings: Seed = db => {
  const { at, midnight } = clock(Date.now())
  const { chance } = dice(53)
  db.table('/kaizen/kaizenMeetingRoom').insertAll(
    rooms.map(room => ({ ...room, roomPicUrl: photo(db, 'room'), isOpen: 1, allowScanSeize: room.seats > 10 ? 0 : 1 })),
  )
  db.table('/kaizen/kaizenMeetingRatingSheet').insertAll([
    { options: '迟到', deductCents: 0.2 },
    { options: '未提前阅读会议资料', deductCents: 0.2 },
    { options: '会议期间处理与会议无关的事情', deductCents: 0.1 },
    { options: '未完成上次会议的任务', deductCents: 0.3 },
    { options: '缺席', deductCents: 0.8 },
  ])
  for (let days = 360; days >= -2; days--) {
    const weekday = new Date(midnight(days)).getDay()
    // every day from yesterday on, before that each on its own day of the week
    const held = topics.filter((_, turn) => days < 2 || (weekday === turn + 1 && days % (turn + 1) === 0))
    for (const [topic, room, from, hours, host] of held) {
      const guests = everybody.filter(account => account !== host && (topic === '生产早会' || chance(0.5)))
      hold(db, { topic, room, start: at(days, from), hours, host, guests })
    }
  }
}
