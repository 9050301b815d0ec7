import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Glyph } from '../../components/Glyph'
import type { GlyphName } from '../../components/glyphs'
import { useHeader } from '../../components/Header'
import { pressed, sizes } from '../../components/theme'
import { useSlice } from '../../models'
import { navigate } from '../../services/navigation'
import { work } from './entries'
import { Grid } from './Grid'
import { punch } from './punch'

/** Where everybody's day begins. */
export function Work() {
  const { userId } = useSlice('login')
  useHeader({
    height: 120,
    content: (
      <View style={styles.bar}>
        <Quick glyph="scan" label="扫码" onPress={() => navigate('WorkScanner')} />
        <Quick glyph="code" label="扫我" onPress={() => navigate('MyQRCode')} />
        <Quick glyph="clock" label="打卡" onPress={() => punch(userId)} />
        <Quick glyph="leave" label="请假" onPress={() => navigate('LeaveApplication')} />
      </View>
    ),
  })
  return <Grid sections={work} />
}

const Quick = ({ glyph, label, onPress }: { glyph: GlyphName; label: string; onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={state => [styles.quick, pressed(state)]}>
    <Glyph name={glyph} size={34} color="#fff" />
    <Text style={styles.label}>{label}</Text>
  </Pressable>
)

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    paddingHorizontal: 18,
  },
  quick: { minWidth: 62, paddingVertical: 12, alignItems: 'center', gap: 8 },
  label: { color: '#fff', fontSize: sizes.text },
})
