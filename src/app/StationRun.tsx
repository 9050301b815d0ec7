import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../components/Button'
import { useLineName } from '../components/kit'
import { colors, sizes } from '../components/theme'
import { useSlice } from '../models'
import { navigate } from '../services/navigation'

/** Leads from a scanned station to its alarm for as long as the screens between them are missing. */
export function StationRun() {
  const { lineId, opStation } = useSlice('workScan')
  const lineName = useLineName()(lineId)
  return (
    <View style={styles.page}>
      <Text style={styles.text}>此页面正在建设中</Text>
      {opStation && (
        <Button title={`${opStation}：按灯`} disabled={!lineName} onPress={() => navigate('NewAndon', { lineName })} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'center', gap: 20, padding: 32, width: '100%', maxWidth: 460, alignSelf: 'center' },
  text: { fontSize: sizes.text, color: colors.faint, textAlign: 'center' },
})
