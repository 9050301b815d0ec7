/*
 * Shows the steps of a changeover as a numbered track and then leads on to 'ProSetUp'. Nothing is
 * loaded or stored here: the steps and both model names are constants, and the plan received as
 * parameter is merely passed on by the button at the end.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { Icon } from '../../components/Icon'
import { useInsets } from '../../components/insets'
import { colors, column, sizes } from '../../components/theme'
import { navigate, type ScreenProps } from '../../services/navigation'

/** Stands for the way from one model to the next until somebody sets it up for each line. */
const steps = [
  ['清线', '取走上一型号的全部物料和在制品'],
  ['更换定位工装', '工装编号与新型号一致'],
  ['更换压装头', '断电并挂牌后操作'],
  ['调用设备程序', '核对屏幕上的型号'],
  ['核对物料', '扫码确认，料号与工单一致'],
  ['调整拧紧参数', '扭力2.0±0.2N·m'],
  ['空运行一个循环', '确认无干涉、无异响'],
  ['试做首件', '首件单独放置并标识'],
  ['首件检验', '合格后方可批量生产'],
] as const

/**
 * The number comes from the place in steps, so moving an entry renumbers the rest. The first text
 * of an entry is also its React key and must not occur twice. The connecting line is left out
 * after the last entry: with nine steps, places 0 to 7 draw one and place 8 does not.
 */
export function ChangeOver({ params: plan }: ScreenProps<'ChangeOver'>) {
  // Added to the padding of the scrolled content, so that the button can be scrolled clear of the
  // inset at the bottom of the screen.
  const { bottom } = useInsets()
  return (
    <ScrollView contentContainerStyle={{ paddingBottom: bottom + sizes.edge }}>
      <View style={styles.bar}>
        <Text style={styles.model}>EWP-60</Text>
        <View style={styles.arrow}>
          <Icon name="chevron-right" size={24} color="#fff" />
        </View>
        <Text style={styles.model}>EWP-80</Text>
      </View>
      <View style={[column, styles.steps]}>
        {steps.map(([what, notice], place) => (
          <View key={what} style={styles.step}>
            <View style={styles.track}>
              <Text style={styles.number}>{place + 1}</Text>
              {place < steps.length - 1 && <View style={styles.line} />}
            </View>
            <View style={styles.texts}>
              <Text style={styles.what}>{what}</Text>
              <Text style={styles.notice}>{notice}</Text>
            </View>
          </View>
        ))}
        <Button title="确定" onPress={() => navigate('ProSetUp', plan)} />
      </View>
    </ScrollView>
  )
}

/**
 * The circle around a number is 32 wide and as high, a line height of 29 plus two borders of 1.5,
 * with a radius of 16. The track stretches to the height of its row, and its line fills what
 * remains below the circle, so it reaches the next number however long the texts are.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 20,
    paddingVertical: 16,
    backgroundColor: '#262626',
  },
  model: { fontSize: 26, fontWeight: '600', color: '#fff' },
  arrow: { padding: 4, borderWidth: 1.5, borderRadius: 20, borderColor: '#fff' },
  steps: { padding: sizes.edge },
  step: { flexDirection: 'row', gap: sizes.gap, minHeight: 96 },
  track: { alignItems: 'center' },
  number: {
    width: 32,
    lineHeight: 29,
    borderWidth: 1.5,
    borderRadius: 16,
    borderColor: colors.blue,
    textAlign: 'center',
    fontSize: sizes.large,
    color: colors.link,
  },
  line: { flex: 1, width: 1.5, backgroundColor: colors.blue },
  texts: { flex: 1, gap: 4, paddingTop: 4, paddingBottom: sizes.gap },
  what: { fontSize: sizes.title, lineHeight: 24, color: colors.label },
  notice: { fontSize: sizes.small, lineHeight: 20, color: colors.label },
})
