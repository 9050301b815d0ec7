import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { colors } from '../components/theme'
import { navigate } from '../services/navigation'
import { restoreSession } from './restoreSession'
import { Trouble } from './Trouble'
import { Waiting } from './Waiting'

/** While the session of the last visit is taken up. Without an answer it stays, and can be tried again. */
export function AuthLoading() {
  const [isUnheard, setIsUnheard] = useState(false)
  const start = () => {
    setIsUnheard(false)
    void restoreSession().then(result => setIsUnheard(result === 'unheard'))
  }
  useEffect(start, [])
  return (
    <View style={styles.page}>
      {isUnheard ? (
        <Trouble
          text="连接不上服务器，请检查网络后重试"
          next={{ title: '重试', onPress: start }}
          wayOut={{ title: '重新登录', onPress: () => navigate('Login') }}
        />
      ) : (
        <Waiting />
      )}
    </View>
  )
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: colors.page } })
