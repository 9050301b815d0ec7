/*
 * Finds out which stage the current review is in, opens the matching screen and closes itself, so
 * the user sees little more than a short notice. Without a usable entry it leads to monitoring for
 * the current year. A stage it has no route for keeps this screen open with the stage's name on
 * it.
 */
import { useContext } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Failed, useLoad } from '../../components/kit'
import { ScreenKey, usePlace } from '../../components/screenContext'
import { colors, sizes } from '../../components/theme'
import { succeeded } from '../../services/api'
import { closeScreen, navigate } from '../../services/navigation'
import { queryKpiSchedule } from '../../services/operations/kpi'
import { openNow } from './requests'

/**
 * The keys are compared with `kpiStage` as it arrives, so they must match it character for
 * character.
 */
const routes = {
  目标预设: 'PreSetKpiTarget',
  目标复核: 'ReviseKpiTarget',
  目标确认: 'ConfirmKpiTarget',
  绩效自评: 'KpiSelfAss',
  绩效复评: 'KpiAssRevise',
  结果确认: 'KpiAssConfirm',
} as const

/** Leads to the screen of the stage that the review is in just now, and on closes itself. */
export function KpiStage() {
  const key = useContext(ScreenKey)
  const place = usePlace()

  const stage = useLoad(async () => {
    const answer = await queryKpiSchedule(openNow())
    if (!answer) return undefined
    // The user may have left while the query ran. Navigating now would pull him out of wherever he
    // is, so the screen just closes.
    if (place.current !== 'here') {
      closeScreen(key)
      return ''
    }
    const open = succeeded(answer) ? answer.dataSource?.at(0) : undefined
    // An entry with stage 绩效自评 leads to `KpiSelfAss`. The monitoring word is not in `routes`; that
    // case is handled by the missing entry, before the lookup.
    const word = open ? (open.kpiStage ?? '') : '绩效监控'
    if (!open) navigate('MonitorKpiTarget', { kpiYear: new Date().getFullYear() })
    else if (word in routes) navigate(routes[word as keyof typeof routes], open)
    else return word
    // who comes back from the stage would find nothing to do here
    closeScreen(key)
    return word
  })
  return (
    <View style={styles.page}>
      {stage.failed ? (
        <Failed onRetry={() => void stage.load()} />
      ) : (
        <Text style={styles.text}>{stage.busy ? '正在查找节点' : `跳转至 ${stage.value} ...`}</Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'center', padding: sizes.edge, backgroundColor: colors.card },
  text: { textAlign: 'center', fontSize: sizes.text, color: colors.label },
})
