import { Pressable, StyleSheet, Text, View } from 'react-native'
import { useHeader } from '../../components/Header'
import { Icon } from '../../components/Icon'
import { Picture } from '../../components/Picture'
import { boxed, colors, pressed, sizes } from '../../components/theme'
import { useSlice } from '../../models'
import { navigate } from '../../services/navigation'
import { basicData } from './entries'
import { Grid } from './Grid'

/** The plant's master data, under the card of the user. */
export function BasicData() {
  useHeader({ title: '基础数据' })
  return (
    <Grid sections={basicData}>
      <UserCard />
    </Grid>
  )
}

function UserCard() {
  const [me] = useSlice('myInfo').myInfoData
  return (
    <Pressable role="button" onPress={() => navigate('Private')} style={state => [styles.card, pressed(state)]}>
      <View style={styles.content}>
        {me?.headImgUrl ? (
          <Picture reference={me.headImgUrl} size={60} icon="user" />
        ) : (
          <Icon name="user" size={60} color="#fff" />
        )}
        <View style={styles.texts}>
          <Text {...boxed} style={styles.name}>
            {me ? me.realName : '暂无姓名'}
          </Text>
          <Text {...boxed} style={styles.department}>
            {me ? me.departmentName : '暂无部门'}
          </Text>
        </View>
        <Icon name="chevron-right" size={45} color="#fff" />
      </View>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  card: { height: 95, justifyContent: 'center', backgroundColor: colors.blue },
  content: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.edge,
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    paddingLeft: sizes.edge,
  },
  texts: { flex: 1, gap: 6 },
  name: { color: '#fff', fontSize: sizes.large, fontWeight: '600' },
  department: { color: '#fff', fontSize: sizes.text },
})
