/*
 * Stacks a room's name, media facility and seat count in one column, for the slot panel and the
 * room list to share.
 */
import { StyleSheet, Text, View } from 'react-native'
import { Icon } from '../../components/Icon'
import { colors, sizes } from '../../components/theme'
import type { MeetingRoom } from '../../records/meetings'

/** What one needs to know to choose a room. */
export const RoomHead = ({ room }: { room: MeetingRoom }) => (
  <View style={styles.texts}>
    <Text style={styles.name}>{room.cname}</Text>
    <Text style={styles.media}>{room.mediaFacility}</Text>
    <View style={styles.seats}>
      <Icon name="user" size={16} color={colors.faint} />
      <Text style={styles.media}>{room.seats}</Text>
    </View>
  </View>
)

/**
 * With flex: 1 the column takes the width left in its row, which keeps the picture beside it in
 * the room list at the far edge.
 */
const styles = StyleSheet.create({
  texts: { flex: 1, gap: 4 },
  name: { fontSize: sizes.large, lineHeight: 22, fontWeight: '600', color: colors.text },
  media: { fontSize: sizes.small, lineHeight: 18, color: colors.label },
  seats: { flexDirection: 'row', alignItems: 'center', gap: 6 },
})
