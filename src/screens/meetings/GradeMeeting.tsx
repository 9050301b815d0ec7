/*
 * Grades the people who accepted a meeting by deducting points, then closes the grading for good.
 * Pressing an attendee opens a panel of deductions, whose ticks make up the score; saving writes
 * it to that attendee's invitation. Scores and failed ticks are kept here by invitation, so the
 * list shows new grades without being loaded again and a failed panel can be reopened as it was.
 * Finishing sets the status of the meeting itself.
 */
import { useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { ask } from '../../components/ask'
import { BottomBar, Button } from '../../components/Button'
import { ScoreStars } from '../../components/cards/ScoreStars'
import { ControlledCheckBox } from '../../components/CheckBox'
import { CardList, Chevron, type Loading, Missing, useRows, useSubmit } from '../../components/kit'
import { useGoBack, usePlace } from '../../components/screenContext'
import { card, colors, pressed, sizes } from '../../components/theme'
import type { Invitation, MeetingRatingItem } from '../../records/meetings'
import type { Look } from '../../services/decisions'
import type { ScreenProps } from '../../services/navigation'
import { putKaizenMeeting, putMeetingRecord, queryMeetingRecord } from '../../services/operations/meetings'
import { CheckPanel } from './CheckPanel'
import { meetingStands } from './meetingStands'
import { scoreAfter } from './score'

export function GradeMeeting({ params: { id, status } }: ScreenProps<'GradeMeeting'>) {
  // Who has not accepted is not graded.
  const attendees = useRows(queryMeetingRecord, { MEETING_ID$eq: id, isAccept: 1 })
  const sheet = useRows('meetingRatingSheet')
  const [graded, setGraded] = useState<Invitation>()
  /** The scores given here, by invitation. */
  const [scores, setScores] = useState<Record<string, number>>({})
  /** What was ticked in vain, by invitation. */
  const [unsaved, setUnsaved] = useState<Record<string, readonly MeetingRatingItem[]>>({})
  const submit = useSubmit()
  const leave = useGoBack()
  const place = usePlace()

  // Asks before ending, since there is no way back. Answer 1 is the second button and submits; a
  // failed submit asks again, and another answer ends the loop. The place is checked before each
  // question, so none pops up once the user has gone elsewhere.
  const finish = async () => {
    const question = { title: '点击确定后，无法返回进行二次评价', buttons: ['继续评价', '评价完毕'] }
    const outcome = { refreshes: 'refreshMeeting', failure: '操纵失败，请重新尝试', leave } as const
    while (place.current === 'here' && (await ask(question)) === 1)
      if (await submit(() => putKaizenMeeting({ id, status: 3 }, { status }), outcome)) return
  }
  // The stars prefer a score given here to the loaded one. `??` and not `||`, because a score of 0
  // given here must count.
  return (
    <View style={styles.screen}>
      <Text style={styles.hint}>请直接对表现不佳成员进行扣分，注意是“扣分”</Text>
      <CardList {...attendees}>
        {attendee => (
          <Pressable
            role="button"
            onPress={() => setGraded(attendee)}
            style={state => [card, styles.attendee, pressed(state)]}
          >
            <Text style={styles.name}>{attendee.inviteeName}</Text>
            <ScoreStars score={scores[String(attendee.id)] ?? attendee.meetingScore} />
            <Chevron />
          </Pressable>
        )}
      </CardList>
      <BottomBar>
        <Button title="完成评价" onPress={finish} />
      </BottomBar>
      {graded && (
        <Deductions
          key={graded.id}
          attendee={graded}
          isOpen={meetingStands({ id, status })}
          items={sheet.rows}
          from={sheet}
          onScore={score => setScores(now => ({ ...now, [String(graded.id)]: score }))}
          before={unsaved[String(graded.id)]}
          onClose={ticked => {
            // A save may end after another attendee was opened; that panel must not be closed by
            // it.
            setGraded(now => (now === graded ? undefined : now))
            // An empty list, as after a success, forgets what an earlier failure had left.
            setUnsaved(now => ({ ...now, [String(graded.id)]: ticked }))
          }}
        />
      )}
    </View>
  )
}

interface DeductionsProps {
  attendee: Invitation
  /** Grades do not change after the end. */
  isOpen: Look
  items: readonly MeetingRatingItem[]
  from: Loading
  /** Ticked at first. */
  before?: readonly MeetingRatingItem[]
  /**
   * Called with a score once it has been stored.
   */
  onScore: (score: number) => void
  /** With what was ticked and could not be saved. */
  onClose: (unsaved: readonly MeetingRatingItem[]) => void
}

/**
 * The panel for one attendee. The parent gives it the invitation's id as key, so each attendee
 * starts with ticks of their own.
 */
const Deductions = ({ attendee, isOpen, items, from, before = [], onScore, onClose }: DeductionsProps) => {
  // `before` counts on mounting alone; later changes to it do not touch the ticks.
  const [ticked, setTicked] = useState(before)
  const submit = useSubmit()
  // Follows from the ticks on each render, so the head of the panel and the stored record show the
  // same number.
  const meetingScore = scoreAfter(ticked)
  const save = async () => {
    // Each option is led by the separator, the first one too: options A and B give "; A; B", and
    // no ticks give an empty text.
    const deductExplain = ticked.map(({ options }) => `; ${options ?? ''}`).join('')
    const isSaved = await submit(() => putMeetingRecord({ id: attendee.id, meetingScore, deductExplain }, isOpen), {
      success: '操作成功！',
      failure: '操作失败，请重新尝试',
    })
    // After a failure the list keeps the score it showed before.
    if (isSaved) onScore(meetingScore)
    // The panel closes either way. After a failure it hands back the ticks, so that they are there
    // when the attendee is opened again.
    onClose(isSaved ? [] : ticked)
  }
  // Closing without the button passes an empty list: ticks that were not sent are dropped, unlike
  // those of a failed save.
  return (
    <CheckPanel
      onClose={() => onClose([])}
      head={
        <>
          <Text style={styles.name}>受评对象： {attendee.inviteeName}</Text>
          <Text style={styles.score}>评分结果：{meetingScore} 分</Text>
        </>
      }
      button={<Button title="确定" onPress={save} />}
    >
      <Missing {...from} />
      {items.map(item => (
        <ControlledCheckBox
          key={item.id}
          leftText={item.options ?? ''}
          rightText={`-${item.deductCents ?? 0}分`}
          rightTextStyle={styles.deduction}
          containerStyle={styles.item}
          isChecked={ticked.includes(item)}
          onClick={() => setTicked(now => (now.includes(item) ? now.filter(one => one !== item) : [...now, item]))}
        />
      ))}
    </CheckPanel>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  hint: { padding: sizes.edge, paddingBottom: 2, fontSize: sizes.small, lineHeight: 20, color: colors.label },
  attendee: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 56 },
  name: { flexGrow: 1, flexShrink: 1, fontSize: sizes.large, lineHeight: 22, fontWeight: '600', color: colors.text },
  score: { fontSize: sizes.text, lineHeight: 22, color: colors.text },
  item: { paddingHorizontal: sizes.edge },
  deduction: { flexGrow: 0, flexShrink: 0, flexBasis: 'auto', color: colors.red },
})
