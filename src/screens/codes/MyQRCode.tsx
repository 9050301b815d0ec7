import { useState } from 'react'
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native'
import { Picture } from '../../components/Picture'
import { QrCode } from '../../components/QrCode'
import { colors, sizes } from '../../components/theme'
import { useSlice } from '../../models'
import { writeCode } from '../../records/codes'

/** Held out to a colleague who hands something over. */
export function MyQRCode() {
  const [me] = useSlice('myInfo').myInfoData
  const [date] = useState(() => new Date().toISOString())
  const { width, height } = useWindowDimensions()
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <View style={[styles.card, { minHeight: height - 200 }]}>
        <View style={styles.person}>
          <Picture reference={me?.headImgUrl} size={50} icon="user" />
          <View style={styles.texts}>
            <Text style={styles.name}>{me ? me.realName : '系统未获取到账户信息，二维码无效'}</Text>
            <Text style={styles.position}>{me ? `${me.departmentName ?? ''}${me.positionTitle ?? ''}` : '暂无'}</Text>
          </View>
        </View>
        {/* a code without its person would hand things over to nobody */}
        {!!me?.userId && !!me.realName && (
          <>
            <QrCode
              text={writeCode('person', {
                id: me.userId,
                name: me.realName,
                department: me.departmentName,
                ImageUrl: me.headImgUrl,
                date,
              })}
              size={Math.min(250, width - 70)}
              picture={me.headImgUrl}
            />
            <Text style={styles.hint}>请扫描上方二维码图案</Text>
          </>
        )}
        <Text style={styles.privacy}>涉及隐私信息，请勿将此出示给公司以外的其他机构或个人进行扫描！</Text>
      </View>
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center', alignItems: 'center', padding: sizes.edge },
  card: {
    width: '100%',
    maxWidth: 480,
    alignItems: 'center',
    padding: 20,
    borderRadius: sizes.radius,
    backgroundColor: colors.card,
  },
  person: { flexDirection: 'row', alignItems: 'center', alignSelf: 'stretch', gap: sizes.gap, marginBottom: 50 },
  texts: { flex: 1, gap: 4 },
  name: { fontSize: 20, fontWeight: 'bold', color: colors.text },
  position: { fontSize: sizes.text, color: colors.faint },
  hint: { marginTop: 30, marginBottom: 40, fontSize: sizes.small, color: colors.link },
  privacy: { marginTop: 'auto', fontSize: sizes.tiny, lineHeight: 18, textAlign: 'center', color: colors.faint },
})
