/*
 * Lists the meeting rooms, filtered by name and seats, and edits them in one form. The list opens
 * that form without a room to add one, or with the tapped room to change it. A save comes before
 * any clearing up of dropped pictures, and passes on the refreshMr key that the list reloads on.
 */
import { Pressable, StyleSheet } from 'react-native'
import {
  CodeLink,
  keywordHint,
  Page,
  PagedList,
  PictureRow,
  SaveButton,
  SwitchRow,
  TextRow,
  useAddButton,
  useFilter,
  useForm,
} from '../../components/kit'
import { Picture } from '../../components/Picture'
import { card, pressed, sizes } from '../../components/theme'
import { succeeded } from '../../services/api'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putMeetingRoom } from '../../services/operations/meetings'
import { deleteDroppedPictures, readPictures } from '../../services/pictures'
import { RoomHead } from './RoomHead'

export function MeetingRoom() {
  // The same filter backs the two inputs and goes to the list, so the keys given to filter.text,
  // such as SEATS$ge, are the conditions of its query.
  const filter = useFilter('meetingRoom')
  useAddButton(() => navigate('PutMr'))
  return (
    <PagedList
      of="meetingRoom"
      rowHeight={100}
      reloadOn="refreshMr"
      filter={filter}
      filterRows={
        <>
          <TextRow label="会议室名称： " placeholder={keywordHint} {...filter.text('CNAME$like')} />
          <TextRow label="最少座位数： " numeric {...filter.text('SEATS$ge')} />
        </>
      }
    >
      {room => (
        <Pressable
          role="button"
          onPress={() => navigate('PutMr', room)}
          style={state => [card, styles.room, pressed(state)]}
        >
          <RoomHead room={room} />
          <Picture reference={room.roomPicUrl} size={80} />
        </Pressable>
      )}
    </PagedList>
  )
}

export function PutMr({ params: room }: ScreenProps<'PutMr'>) {
  // The two switches start at 1 for a new room, but an existing room may bring null for either,
  // which is dealt with below.
  const { set, text, flag, save, values } = useForm(
    putMeetingRoom,
    {
      id: null,
      roomPicUrl: null,
      cname: null,
      ename: null,
      seats: null,
      mediaFacility: null,
      address: null,
      isOpen: 1,
      allowScanSeize: 1,
    },
    room,
  )
  // what nobody has decided yet is shown, and saved, as a yes
  const { isOpen, allowScanSeize } = values
  // == null matches undefined too but not 0, so a decided no is kept: isOpen 0 with allowScanSeize
  // null gives { allowScanSeize: 1 }. Spreading false adds nothing.
  const decided = { ...(isOpen == null && { isOpen: 1 }), ...(allowScanSeize == null && { allowScanSeize: 1 }) }
  // Pictures go only after the save has succeeded; otherwise a failed save would leave the stored
  // room pointing at deleted ones. The answer is returned for the button to act on.
  const confirm = async () => {
    const answer = await save(decided)
    if (succeeded(answer)) deleteDroppedPictures(readPictures(room?.roomPicUrl), readPictures(values.roomPicUrl))
    return answer
  }
  // The link to the code depends on an id, so a room not yet stored does not show it.
  return (
    <Page buttons={<SaveButton save={confirm} refreshes="refreshMr" leave={() => navigate('MeetingRoom')} />}>
      <PictureRow
        label="会议室照片"
        noun="照片"
        folder="MeetingRoom"
        value={values.roomPicUrl}
        onChange={roomPicUrl => set({ roomPicUrl })}
      />
      <TextRow label="会议室名称" {...text('cname')} />
      <TextRow label="英文名称" {...text('ename')} />
      <TextRow label="最大座位数" numeric {...text('seats')} />
      <TextRow label="媒体设备" {...text('mediaFacility')} />
      <TextRow label="会议室地点" {...text('address')} />
      <SwitchRow label="是否开放使用" {...flag('isOpen', 1)} />
      <SwitchRow label="是否允许扫码抢占" {...flag('allowScanSeize', 1)} />
      {room?.id && (
        <CodeLink onPress={() => navigate('GenQRCodeMr', { cname: room.cname, seats: room.seats, roomId: room.id })} />
      )}
    </Page>
  )
}

const styles = StyleSheet.create({ room: { flexDirection: 'row', gap: sizes.gap } })
