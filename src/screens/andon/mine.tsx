import { Pressable, StyleSheet, Text } from 'react-native'
import { HeaderButton, useHeader } from '../../components/Header'
import { PictureStrip } from '../../components/PictureStrip'
import { WholeList } from '../../components/kit'
import { card, colors, pressed, sizes } from '../../components/theme'
import { useSlice } from '../../models'
import type { AndonRecord } from '../../records/andon'
import { ageText } from '../../services/dates'
import { navigate } from '../../services/navigation'
import { readPictures } from '../../services/pictures'
import { callTitle, newestFirst, useMinutesSince } from './calls'

/** The calls that wait for the signed-in user's help. */
export function AndonM() {
  const { userId } = useSlice('login')
  useHeader({ right: <HeaderButton icon="text-document" label="待完结" onPress={() => navigate('OpenList')} /> })
  return (
    <WholeList
      of="andonM"
      query={{ STATUS$lt: 3, RESPONDER_ID$eq: userId, ...newestFirst }}
      reloadOn="refreshAndonM"
      reloadOnReturn
      empty="暂无按灯"
    >
      {call => <MyCall call={call} age={inMinutes} onPress={() => navigate('AndonDeal', call)} />}
    </WholeList>
  )
}

/** Those that are over and wait for the user's report. */
export function OpenList() {
  const { userId } = useSlice('login')
  return (
    <WholeList
      of="andonO"
      query={{ RESPONDER_ID$eq: userId, STATUS$eq: 3, ...newestFirst }}
      reloadOn="refreshAndonM"
      reloadOnReturn
      empty="暂无待完结"
    >
      {call => <MyCall call={call} age={ageText} onPress={() => navigate('AndonReport', call)} />}
    </WholeList>
  )
}

const inMinutes = (minutes: number) => `${minutes}分钟 前`

interface MyCallProps {
  call: AndonRecord
  age: (minutes: number) => string
  onPress: () => void
}

function MyCall({ call, age, onPress }: MyCallProps) {
  const minutes = useMinutesSince(call.startTime)
  const pictures = readPictures(call.andonImages)
  return (
    <Pressable role="button" onPress={onPress} style={state => [card, styles.call, pressed(state)]}>
      <Text style={styles.title}>{callTitle(call)}</Text>
      <Text numberOfLines={10} style={styles.description}>
        {call.discription}
      </Text>
      {pictures.length > 0 && <PictureStrip pictures={pictures} size={50} />}
      {minutes !== undefined && <Text style={styles.age}>{age(minutes)}</Text>}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  call: { gap: 4 },
  title: { fontSize: sizes.large, lineHeight: 22, fontWeight: '600', color: colors.text },
  description: { fontSize: sizes.small, lineHeight: 18, color: colors.label },
  age: { fontSize: sizes.tiny, lineHeight: 18, color: colors.faint },
})
