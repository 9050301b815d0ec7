import { useRef, useState } from 'react'
import { StyleSheet, Text } from 'react-native'
import { Button } from '../../components/Button'
import { Page, TextRow, useSubmit } from '../../components/kit'
import { useGoBack } from '../../components/screenContext'
import { colors, sizes } from '../../components/theme'
import { succeeded } from '../../services/api'
import { changePassword } from '../../services/session'

export function NewPassWord() {
  const goBack = useGoBack()
  const [password, setPassword] = useState<string>()
  const [newPassword, setNewPassword] = useState<string>()
  const [repeated, setRepeated] = useState<string>()
  /** Whether the last comparison found a difference; the mark goes away as soon as it is mended. */
  const [wasWrong, setWasWrong] = useState(false)
  const differs = newPassword !== repeated
  const isWrong = wasWrong && differs
  const compare = () => setWasWrong(differs)

  const submit = useSubmit()
  /** Sent without an answer: it may be the password by now. */
  const unsure = useRef<string>(undefined)
  const save = async (passwords: { password: string; newPassword: string }) => {
    const answer = await changePassword(passwords)
    if (!answer) unsure.current = passwords.newPassword
    if (!answer || succeeded(answer) || unsure.current === undefined) return answer
    const second = await changePassword({ ...passwords, password: unsure.current })
    return succeeded(second) ? second : answer
  }
  const change = () => {
    compare()
    if (differs || password === undefined || newPassword === undefined) return
    return submit(() => save({ password, newPassword }), {
      success: '密码重置成功！',
      failure: '密码修改失败，请重新提交',
      leave: goBack,
    })
  }

  const isReady = password !== undefined && newPassword !== undefined && !isWrong
  return (
    <Page buttons={<Button title="提交" disabled={!isReady} onPress={change} />}>
      <TextRow
        label="原始密码"
        secureTextEntry
        autoComplete="current-password"
        value={password}
        onChangeText={setPassword}
      />
      <TextRow
        label="新的密码"
        secureTextEntry
        autoComplete="new-password"
        value={newPassword}
        onChangeText={setNewPassword}
      />
      <TextRow
        label="确认密码"
        secureTextEntry
        autoComplete="new-password"
        wrong={isWrong}
        value={repeated}
        onChangeText={setRepeated}
        onSubmitEditing={compare}
      />
      {isWrong && (
        <Text role="alert" style={styles.wrong}>
          两次输入的密码不一致！请重新输入
        </Text>
      )}
    </Page>
  )
}

const styles = StyleSheet.create({ wrong: { padding: sizes.edge, fontSize: sizes.text, color: colors.red } })
