import { StyleSheet, View } from 'react-native'
import { ask } from '../../components/ask'
import { Page } from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { navigate } from '../../services/navigation'
import { FeatureCell } from '../../components/FeatureCell'
import { signOut } from './signOut'

export const Setup = () => (
  <Page>
    <View style={styles.group}>
      <FeatureCell title="账号安全" glyph="list" onPress={() => navigate('NewPassWord')} />
    </View>
    <View style={styles.group}>
      <FeatureCell title="我的指标" glyph="piggy" onPress={() => navigate('PanelSet')} />
    </View>
    <View style={styles.group}>
      <FeatureCell
        title="帮助与反馈"
        glyph="wrench"
        onPress={() => ask({ title: '帮助与反馈', message: '使用中有疑问或建议，请联系本厂的系统管理员。' })}
      />
      <FeatureCell
        title="关于我们"
        glyph="magnifier"
        onPress={() => ask({ title: 'Orvane', message: 'Dovrin工业互联应用平台' })}
      />
    </View>
    <View style={styles.group}>
      <FeatureCell title="退出登陆" glyph="warehouse" onPress={signOut} />
    </View>
  </Page>
)

const styles = StyleSheet.create({
  group: { flexDirection: 'row', marginTop: sizes.gap, paddingBottom: sizes.gap, backgroundColor: colors.card },
})
