import { Pressable, StyleSheet, Text } from 'react-native'
import { Button } from '../../components/Button'
import { HeaderButton, useHeader } from '../../components/Header'
import { Chevron, Page } from '../../components/kit'
import { colors, pressed, sizes } from '../../components/theme'
import { navigate } from '../../services/navigation'
import { signOut } from './signOut'

export function Private() {
  useHeader({ right: <HeaderButton icon="cog" label="设置" onPress={() => navigate('Setup')} /> })
  return (
    <Page buttons={<Button title="退出登录" tone="danger" onPress={signOut} />}>
      <MenuRow title="基本信息" onPress={() => navigate('MyInfo')} />
      <MenuRow title="我的薪资" onPress={() => navigate('MySal')} />
      <MenuRow title="带薪假期" onPress={() => navigate('MyPayLeave')} />
      <MenuRow title="修改密码" onPress={() => navigate('NewPassWord')} />
      <MenuRow title="运营监控设置" onPress={() => navigate('PanelSet')} />
    </Page>
  )
}

const MenuRow = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={state => [styles.row, pressed(state)]}>
    <Text style={styles.title}>{title}</Text>
    <Chevron />
  </Pressable>
)

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    marginTop: sizes.gap / 2,
    paddingHorizontal: sizes.edge,
    backgroundColor: colors.card,
  },
  title: { flex: 1, fontSize: sizes.text, color: colors.text },
})
