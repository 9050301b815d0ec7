/*
 * Shows a room's day as check boxes and turns taps into one stretch of free slots. The slots are
 * derived anew on each render, tapSlot decides what a tap makes of the stretch, and the button
 * hands the result to onBook.
 */
import { useState } from 'react'
import { Button } from '../../components/Button'
import { ControlledCheckBox } from '../../components/CheckBox'
import { colors, sizes } from '../../components/theme'
import type { ReservedRoom } from '../../records/meetings'
import { showToast } from '../../services/toast'
import { CheckPanel } from './CheckPanel'
import { RoomHead } from './RoomHead'
import { slotLabel, slotsOf, tapSlot, type Stretch } from './slots'

interface SlotPanelProps {
  room: ReservedRoom
  day: Date
  now: number
  onBook: (stretch: Stretch) => unknown
  onClose: () => void
}

/** The half hours of a room's day, of which the free ones can be booked. */
export const SlotPanel = ({ room, day, now, onBook, onClose }: SlotPanelProps) => {
  // Both ends count: [2, 4] checks slots 2, 3 and 4. Undefined disables the button.
  const [stretch, setStretch] = useState<Stretch>()
  const [tapped, setTapped] = useState<number>()
  const slots = slotsOf(day, room.roomReserveTimeList ?? [], now)
  const tap = (slot: number) => {
    setTapped(slot)
    const next = tapSlot(stretch, slot, slots)
    // A blocked tap keeps the former stretch, while undefined has to be stored, for that is how a
    // tap on the first slot clears it.
    if (next === 'blocked') showToast('请选择连续时间区间')
    else setStretch(next)
  }
  // With 8 of 32 slots over, skip is 8 / 32 = 0.25. When all are over, findIndex gives -1, which
  // Math.max lifts to 0.
  return (
    <CheckPanel
      onClose={onClose}
      skip={
        Math.max(
          0,
          slots.findIndex(({ isOver }) => !isOver),
        ) / slots.length
      }
      head={<RoomHead room={room} />}
      button={<Button title="确定" disabled={!stretch} onPress={() => stretch && onBook(stretch)} />}
    >
      {slots.map(({ isOver, booking }, slot) => (
        <ControlledCheckBox
          key={slot}
          leftText={slotLabel(slot)}
          rightText={booking ? `已被${booking.invitor || 'ta人'}预定` : isOver ? '已过期' : ''}
          disabled={isOver || !!booking}
          isChecked={!!stretch && stretch[0] <= slot && slot <= stretch[1]}
          bg={slot === tapped ? '#d7d7d7' : booking ? '#f5fffa' : colors.card}
          containerStyle={{ paddingHorizontal: sizes.edge }}
          onClick={() => tap(slot)}
        />
      ))}
    </CheckPanel>
  )
}
