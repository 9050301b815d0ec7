import { sameId, total, type Id } from '../../src/records/fields.ts'
import { meetingStatuses, type Invitation, type MeetingRecord, type MeetingRoom } from '../../src/records/meetings.ts'
import type { Stored } from '../db.ts'
import type { Context, Effects } from '../effect.ts'
import { unless } from '../late.ts'
import { Refusal } from '../refusal.ts'
import { pageOf } from '../store.ts'
import { span, toTime } from '../values.ts'

type Db = Context['db']
const year = 365 * 24 * 3_600_000

const isCancelled = ({ status }: MeetingRecord) => status === 0
const isGraded = ({ status }: MeetingRecord) => status === 3

/** The invitations that a test lets through, each with its meeting. */
const joined = (db: Db, test: (invitation: Invitation, meeting: Stored<MeetingRecord>) => boolean) => {
  const meetings = new Map(db.table('/kaizen/kaizenMeeting').rows.map(meeting => [String(meeting.id), meeting]))
  return db.table('/kaizen/kaizenMeetingRecord').rows.flatMap(invitation => {
    const meeting = meetings.get(String(invitation.meetingId))
    return meeting && test(invitation, meeting) ? [{ invitation, meeting }] : []
  })
}
type Joined = ReturnType<typeof joined>[number]

/** Whom nobody graded still has the 0 of his invitation, and nothing that explains it. */
const meanScore = (all: Joined[]) => {
  const graded = all.filter(({ invitation }) => invitation.meetingScore || invitation.deductExplain != null)
  const sum = total(graded, ({ invitation }) => invitation.meetingScore)
  return graded.length ? Math.round((100 * sum) / graded.length) / 100 : 0
}

/** What lies ahead comes first, the next one on top, and then what is over, the last one on top. */
const byNearness = (now: number) => (one: Joined, other: Joined) => {
  const [a, b] = [one, other].map(({ meeting }) => toTime(meeting.meetingStart)) as [number, number]
  const isAhead = ({ meeting }: Joined) => !isCancelled(meeting) && toTime(meeting.meetingEnd) > now
  if (isAhead(one) !== isAhead(other)) return isAhead(one) ? -1 : 1
  return isAhead(one) ? a - b : b - a
}

/** What has become of a meeting that nobody changes any more. */
const ended = (status: MeetingRecord['status']) =>
  status != null && meetingStatuses[status] && `该会议${meetingStatuses[status]}`

const refuseEnded = (db: Db, meetingId: unknown) => {
  const reason = ended(db.table('/kaizen/kaizenMeeting').find({ id: meetingId as Id })?.status)
  if (reason) throw new Refusal(`${reason}，请刷新`)
}

/** Tells the invited people; whoever had been invited before is reminded, not invited twice. */
const invite = ({ db, body, next, push }: Context) => {
  refuseEnded(db, body.meetingId)
  const answer = next()
  const invitations = db.table('/kaizen/kaizenMeetingRecord')
  for (const { id, meetingId, inviteeId } of invitations.where(({ id }) => Number(id) >= Number(answer.savedId))) {
    const earlier = invitations.find(
      other => other.id !== id && sameId(other.meetingId, meetingId) && sameId(other.inviteeId, inviteeId),
    )
    if (earlier) {
      invitations.remove({ id })
      invitations.update({ id: earlier.id }, { isAccept: 1, isRead: 0 })
    }
    const { invitor, meetingTopic, meetingRoom } = db.table('/kaizen/kaizenMeeting').find({ id: meetingId }) ?? {}
    push(inviteeId, {
      title: '会议提醒',
      body: [invitor && `${invitor}邀请您参加会议`, meetingTopic, meetingRoom].filter(Boolean).join('，'),
    })
  }
  return answer
}

/** Meetings know their room by its name: two rooms of one name would share them. */
const checkName = ({ db, body }: Context) => {
  const isOther = ({ id, cname }: Stored<MeetingRoom>) => cname === body.cname && !sameId(id, body.id as Id)
  if (body.cname && db.table('/kaizen/kaizenMeetingRoom').find(isOther)) throw new Refusal('已有同名会议室')
}

export const meetings: Effects = {
  /** How much a room is used, without what was cancelled. */
  'GET /kaizen/kaizenMeeting/map': ({ list }) =>
    list('/kaizen/kaizenMeeting', { where: meeting => !isCancelled(meeting) }),

  /** Two who want a room at the same time: the second is refused. */
  'POST /kaizen/kaizenMeeting': ({ db, body, next }) => {
    const [start, end] = [toTime(body.meetingStart), toTime(body.meetingEnd)]
    if (end <= start) throw new Refusal('结束时间须晚于开始时间')
    // a training may name any place, and share it
    const room = db.table('/kaizen/kaizenMeetingRoom').find({ cname: String(body.meetingRoom) })
    const taken = db
      .table('/kaizen/kaizenMeeting')
      .find(
        other =>
          !isCancelled(other) &&
          other.meetingRoom === room?.cname &&
          toTime(other.meetingStart) < end &&
          toTime(other.meetingEnd) > start,
      )
    if (room && taken) throw new Refusal(`${taken.invitor ?? ''}已预定该会议室`)
    const answer = next()
    // who holds a meeting takes part in it, and finds it among the own ones to cancel or to grade it
    if (body.invitorId)
      db.table('/kaizen/kaizenMeetingRecord').insert({
        meetingId: answer.savedId,
        inviteeId: body.invitorId as string,
        inviteeName: body.invitor as string,
        isAccept: 1,
        isRead: 1,
        attendanceRecord: 1,
        meetingScore: 0,
      })
    return answer
  },

  'PUT /kaizen/kaizenMeeting': unless('/kaizen/kaizenMeeting', ({ status }, moves) => moves('status') && ended(status)),
  /** Nobody signs in at a meeting that does not take place, or is graded after its end. */
  'PUT /kaizen/kaizenMeetingRecord': ({ db, body, next }) => {
    const invitation = db.table('/kaizen/kaizenMeetingRecord').find({ id: body.id as Id })
    const isDecision = ['attendanceRecord', 'meetingScore', 'isAccept'].some(field => field in body)
    if (isDecision) refuseEnded(db, invitation?.meetingId)
    return next()
  },

  /** With the invitations of a meeting that has ended its grades would go. */
  'DELETE /kaizen/kaizenMeetingRecord': ({ db, query, next }) => {
    if (db.table('/kaizen/kaizenMeeting').find({ id: query.MEETING_ID$eq })?.status === 3)
      throw new Refusal('该会议已结束，请刷新')
    return next()
  },

  'POST /kaizen/kaizenMeetingRoom': context => {
    checkName(context)
    return context.next()
  },
  /** The meetings to come go with a room that gets another name. */
  'PUT /kaizen/kaizenMeetingRoom': context => {
    checkName(context)
    const { db, body, next } = context
    const rooms = db.table('/kaizen/kaizenMeetingRoom')
    const before = rooms.find({ id: body.id as Id })?.cname
    const answer = next()
    const meetingRoom = rooms.find({ id: body.id as Id })?.cname
    if (before && meetingRoom)
      db.table('/kaizen/kaizenMeeting').update(
        meeting => meeting.meetingRoom === before && toTime(meeting.meetingEnd) > Date.now(),
        { meetingRoom },
      )
    return answer
  },

  'POST /kaizen/kaizenMeetingRecord': invite,
  'POST /kaizen/kaizenMeetingRecord/map': invite,

  /** The rooms that can be booked, each with its bookings of the asked day. */
  'GET /kaizen/kaizenMeetingRoom/reserve': ({ db, query }) => {
    const [from, to] = span(query.RESERVE_DATE?.slice(0, 10)) ?? []
    if (from === undefined || to === undefined) throw new Refusal('RESERVE_DATE 的值不正确')
    const held = db
      .table('/kaizen/kaizenMeeting')
      .where(meeting => !isCancelled(meeting) && toTime(meeting.meetingStart) < to && toTime(meeting.meetingEnd) > from)
    return {
      code: 200,
      dataSource: db
        .table('/kaizen/kaizenMeetingRoom')
        .where(({ isOpen }) => isOpen !== 0)
        .map(room => ({
          ...room,
          roomReserveTimeList: held
            .filter(({ meetingRoom }) => meetingRoom === room.cname)
            .map(({ meetingStart, meetingEnd, invitor }) => ({
              meetingStart: toTime(meetingStart),
              meetingEnd: toTime(meetingEnd),
              invitor,
            })),
        })),
    }
  },

  'GET /kaizen/kaizenMeetingRecord/inviteeMeetingPage': ({ db, query }) => {
    const { INVITEE_ID, IS_READ, IS_ACCEPT, minSTATUS = 0, maxSTATUS = 3, current_page = 1, size_page = 10 } = query
    const is = (asked: string | undefined, value: unknown) => asked === undefined || sameId(asked, Number(value))
    const rows = joined(
      db,
      (invitation, { status }) =>
        sameId(invitation.inviteeId, INVITEE_ID) &&
        is(IS_READ, invitation.isRead) &&
        is(IS_ACCEPT, invitation.isAccept) &&
        Number(status) >= Number(minSTATUS) &&
        Number(status) <= Number(maxSTATUS),
    ).toSorted(byNearness(Date.now()))
    const shown = rows.map(({ invitation, meeting }) => {
      const { id: recordId, meetingId, isAccept, meetingScore } = invitation as Stored<Invitation>
      const { id: _, gmtCreat: _creat, gmtModified: _modified, ...more } = meeting
      return { ...more, recordId, meetingId, isAccept, meetingScore }
    })
    return { code: 200, page: pageOf(shown, Number(current_page), Number(size_page)) }
  },

  /** The last twelve months of one person. Who has not signed in was not there. */
  'GET /kaizen/kaizenMeetingRecord/meetingKpi': ({ db, query }) => {
    const rows = joined(
      db,
      ({ inviteeId, isAccept }, meeting) =>
        sameId(inviteeId, query.INVITEE_ID) &&
        isAccept === 1 &&
        isGraded(meeting) &&
        toTime(meeting.meetingStart) > Date.now() - year,
    )
    const marked = (mark: number) => rows.filter(({ invitation }) => (invitation.attendanceRecord ?? 0) === mark).length
    return { code: 200, dataSource: [{ absence: marked(0), late: marked(2), annualScore: meanScore(rows) }] }
  },

  'GET /kaizen/kaizenMeetingRecord/kaizenMeetingPerformance': ({ db, query }) => {
    const rows = joined(
      db,
      ({ isAccept }, meeting) => isAccept === 1 && isGraded(meeting) && sameId(meeting.kaizenId, query.KAIZEN_ID),
    )
    const people = Map.groupBy(rows, ({ invitation }) => String(invitation.inviteeId))
    return {
      code: 200,
      dataSource: [...people.values()].map(of => ({ realName: of[0]!.invitation.inviteeName, score: meanScore(of) })),
    }
  },
}
