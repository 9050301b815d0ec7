import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Button } from '../../components/Button'
import { QrScanner } from '../../components/QrScanner'
import { dispatch } from '../../models'
import { openCode } from './openCode'

/** Reads any code of the plant. The station that was scanned last counts until this screen closes. */
export function WorkScanner() {
  const [isRead, setIsRead] = useState(false)
  useEffect(() => () => void dispatch({ type: 'workScan/clear' }), [])
  const read = async (text: string) => {
    const next = await openCode(text)
    setIsRead(next !== 'again')
    return next
  }
  if (!isRead) return <QrScanner caption="将二维码放入框内，即可自动扫描" onRead={read} />
  // below the screen that the code has opened; seen by those who come back from it
  return (
    <View style={styles.dark}>
      <Button title="继续扫码" onPress={() => setIsRead(false)} />
    </View>
  )
}

const styles = StyleSheet.create({
  dark: { flex: 1, justifyContent: 'center', paddingHorizontal: 80, backgroundColor: '#000' },
})
