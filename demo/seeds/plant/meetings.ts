import type { Seed } from '../../db.ts'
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

/** Rooms, the meetings of a year with who was invited, and those that are still to come. */
export const meetings: Seed = db => {
  const { now, at, midnight } = clock(Date.now())
  const { whole, chance } = dice(53)
  db.table('/kaizen/kaizenMeetingRoom').insertAll(
    rooms.map(room => ({ ...room, roomPicUrl: photo(db, 'room'), isOpen: 1, allowScanSeize: room.seats > 10 ? 0 : 1 })),
  )
  db.table('/kaizen/kaizenMeetingRatingSheet').insertAll([
    { options: '迟到', deductCents: 0.1 },
    { options: '未提前阅读会议资料', deductCents: 0.2 },
    { options: '会议期间处理与会议无关的事情', deductCents: 0.2 },
    { options: '未完成上次会议的任务', deductCents: 0.3 },
  ])
  const hold = (topic: string, room: number, start: number, hours: number, host: Account) => {
    const { name, userId } = person(host)
    const over = start + hours * hour < now
    const { id: meetingId } = db.table('/kaizen/kaizenMeeting').insert({
      gmtCreat: Math.min(now - hour, start - 3 * day),
      invitor: name,
      invitorId: userId,
      meetingTopic: topic,
      meetingRoom: rooms[room]!.cname,
      meetingStart: start,
      meetingEnd: start + hours * hour,
      status: over ? 3 : 1,
    })
    const invited = (['manager', 'leader', 'engineer', 'quality', 'planner', 'repair', 'operator'] as const).filter(
      account => account !== host && chance(0.7),
    )
    db.table('/kaizen/kaizenMeetingRecord').insertAll(
      invited.map(account => ({
        gmtCreat: Math.min(now - hour, start - 3 * day),
        meetingId,
        inviteeId: person(account).userId,
        inviteeName: person(account).name,
        isAccept: 1,
        isRead: over ? 1 : 0,
        attendanceRecord: 0,
        meetingScore: over ? whole(7, 10) / 10 : 0,
      })),
    )
  }
  for (let days = 360; days >= -5; days--) {
    const weekday = new Date(midnight(days)).getDay()
    topics.forEach(([topic, room, from, hours, host], turn) => {
      // every day for today and the days ahead, before that each on its own day of the week
      if (days <= 0 ? turn < 4 : weekday === turn + 1 && days % (turn + 1) === 0)
        hold(topic, room, at(days, from), hours, host)
    })
  }
}
