import { useEffect, useMemo } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { HeaderButton, useHeader } from '../../components/Header'
import { TabView } from '../../components/TabView'
import { colors, sizes } from '../../components/theme'
import { navigate } from '../../services/navigation'
import { DashboardPanel } from './DashboardPanel'
import { loadPanels, standardPanels, useChosenPanels } from './panels'

/** The plant's figures, with one page for each organisation that the user has chosen. */
export function Dashboard() {
  useHeader({
    title: '运营',
    right: <HeaderButton icon="plus" label="新建任务" onPress={() => navigate('NewMission')} />,
  })
  const chosen = useChosenPanels()
  useEffect(() => void loadPanels(), [])
  const pages = useMemo(
    () =>
      chosen &&
      (chosen.length ? chosen : standardPanels).map(panel => ({
        key: String(panel.orgId),
        title: panel.orgName,
        render: () => <DashboardPanel panel={panel} />,
      })),
    [chosen],
  )
  // other organisations begin with the first of them
  if (pages) return <TabView key={pages.map(({ key }) => key).join()} locked pages={pages} />
  return (
    <View style={styles.waiting}>
      <Text style={styles.text}>加载中。。。</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  waiting: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: sizes.title, color: colors.faint },
})
