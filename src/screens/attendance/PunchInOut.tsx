/*
 * Shows the progress of a punch that usePunch carries out. The stage picks the main text, a
 * failure takes its place and adds a retry button, and one red hint may follow below. The map is
 * drawn once there is a rule.
 */
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { Page } from '../../components/kit'
import { useGoBack } from '../../components/screenContext'
import { colors, sizes } from '../../components/theme'
import type { ScreenProps } from '../../services/navigation'
import { FenceMap } from './FenceMap'
import { usePunch } from './usePunch'

const stages = {
  measuring: '系统正在持续测定您的位置，请向指定打卡区域中心方向移动',
  sending: '正在提交打卡记录…',
  punched: '打卡成功，请点击下方“返回”按钮退出',
  failed: '打卡失败，请点击下方“返回”按钮后重新打卡',
}
const problems = {
  refused: '没有获取位置的权限，请在系统设置中允许后重试',
  vague: '请在系统设置中允许使用精确位置',
  unsafe: '浏览器只允许安全的网页获取位置，请用 https 开头的网址打开',
  missing: '暂时无法获取您的位置，请打开定位服务或走到室外',
}
const remarks = {
  late: '本次打卡记为迟到',
  early: '本次打卡记为早退',
  elsewhere: '您已在其他设备上打过卡，本次不再记录',
}

export function PunchInOut({ params }: ScreenProps<'PunchInOut'>) {
  const { rule, place, problem, away = 0, failure, stage, remark, start } = usePunch(params)
  const leave = useGoBack()
  const isPunched = stage === 'punched'
  // After a punch the hint is the remark; while measuring it is the problem, or else the distance.
  // With away at 35 it names 35 metres; at 0 the expression is false and no hint is drawn. The
  // other stages have none.
  const hint = isPunched
    ? remark && remarks[remark]
    : stage === 'measuring' && (problem ? problems[problem] : away > 0 && `距离打卡区域还有 ${away} 米`)
  // The map calculates with the rule's figures, so they go through Number; whatever gives no
  // number becomes 0, and a radius of 0 draws no circle.
  return (
    <Page buttons={<Button title="返回" color={isPunched ? colors.blue : colors.faint} onPress={leave} />}>
      {rule && (
        <FenceMap
          fence={{
            latitude: Number(rule.geoLatitude) || 0,
            longitude: Number(rule.geoLongitude) || 0,
            radius: Number(rule.geoRadius) || 0,
          }}
          place={place}
          title="我的位置"
        />
      )}
      <View style={styles.texts}>
        <Text role="status" style={styles.text}>
          {failure ?? stages[stage]}
        </Text>
        {!!hint && <Text style={styles.hint}>{hint}</Text>}
        {failure && <Button title="重试" onPress={start} />}
      </View>
    </Page>
  )
}

const styles = StyleSheet.create({
  texts: { padding: 24, gap: sizes.gap },
  text: { textAlign: 'center', fontSize: sizes.large, lineHeight: 24, color: colors.text },
  hint: { textAlign: 'center', fontSize: sizes.text, lineHeight: 22, color: colors.red },
})
