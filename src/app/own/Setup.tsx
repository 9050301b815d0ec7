import { StyleSheet, View } from 'react-native'
import { ask } from '../../components/ask'
import { Page } from '../../components/records'
import { sizes } from '../../components/theme'
import { navigate } from '../../services/navigation'
import { MenuRow } from './MenuRow'

export const Setup = () => (
  <Page>
    <View style={styles.groups}>
      <MenuRow title="账号安全" onPress={() => navigate('NewPassWord')} />
      <MenuRow title="我的指标" onPress={() => navigate('PanelSet')} />
      <View>
        <MenuRow
          title="帮助与反馈"
          onPress={() => ask({ title: '帮助与反馈', message: '使用中有疑问或建议，请联系本厂的系统管理员。' })}
        />
        <MenuRow title="关于我们" onPress={() => ask({ title: 'Orvane', message: 'Dovrin工业互联应用平台' })} />
      </View>
      {/* sends nothing, so it also works where the backend cannot be reached */}
      <MenuRow title="退出登陆" onPress={() => navigate('Login')} />
    </View>
  </Page>
)

const styles = StyleSheet.create({ groups: { gap: sizes.gap, paddingTop: sizes.gap } })
