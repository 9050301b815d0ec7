import { useEffect, useRef, useState } from 'react'
import {
  KeyboardAvoidingView,
  Platform,
  Pressable,
  ScrollView,
  StatusBar,
  StyleSheet,
  Text,
  View,
  type TextInputProps,
} from 'react-native'
import { Button } from '../components/Button'
import { Input, plainDigits, plainMobile } from '../components/Input'
import { Logo } from '../components/Logo'
import { boxed, colors, pressed, sizes } from '../components/theme'
import { login, sendSms, smsLogin } from '../services/session'
import { removeTokens, storage } from '../services/storage'
import { enter } from './enter'
import { findDeviceId } from './findDeviceId'

const modes = {
  account: {
    heading: '账户登陆',
    name: '账号',
    nameHint: '请填写账号或手机号',
    secret: '密码',
    secretHint: '请填写密码',
    refused: '账号或密码不正确',
    other: 'mobile',
    otherLink: '手机短信验证登陆',
  },
  mobile: {
    heading: '手机短信验证登录',
    name: '手机号',
    nameHint: '请填写手机号',
    secret: '验证码',
    secretHint: '请填写验证码',
    refused: '验证码不正确或已过期',
    other: 'account',
    otherLink: '账户登陆',
  },
} as const

export function Login() {
  const [mode, setMode] = useState<keyof typeof modes>('account')
  const [name, setName] = useState('')
  const [secret, setSecret] = useState('')
  const [failure, setFailure] = useState('')
  const device = useRef<Promise<string>>(undefined)
  const findDevice = () => (device.current ??= findDeviceId())
  const texts = modes[mode]
  const account = mode === 'account' ? name : plainDigits(plainMobile(name))
  const isComplete = account !== '' && secret !== ''
  useEffect(() => {
    removeTokens()
    // Not earlier: what its user still sends after the session has ended is his, and waits for him
    storage.remove('userId')
    // While the user still types: the push service may take seconds
    void findDevice()
  }, [])

  const submit = async () => {
    setFailure('')
    const deviceId = await findDevice()
    const session = await (mode === 'account'
      ? login({ username: account, password: secret, deviceId })
      : smsLogin({ mobile: account, smsCode: plainDigits(secret), deviceId }))
    setSecret('')
    if (session === 'refused') return setFailure(texts.refused)
    if (session === 'unheard' || !(await enter(deviceId, session))) setFailure('连接不上服务器，请检查网络后重试')
  }

  const sendCode = async () => sendSms({ mobile: account }, await findDevice())

  return (
    <KeyboardAvoidingView behavior="padding" style={styles.page}>
      <StatusBar hidden />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <View style={styles.air} />
        <View role="form" style={styles.form}>
          <Logo size={56} />
          <Text role="heading" style={styles.heading}>
            {texts.heading}
          </Text>
          <Field
            label={texts.name}
            placeholder={texts.nameHint}
            value={name}
            onChangeText={setName}
            autoComplete={mode === 'account' ? 'username' : 'tel'}
          />
          <Field
            label={texts.secret}
            placeholder={texts.secretHint}
            value={secret}
            onChangeText={setSecret}
            secureTextEntry
            autoComplete={mode === 'account' ? 'current-password' : 'one-time-code'}
            onSubmitEditing={Platform.OS === 'web' && isComplete ? submit : undefined}
          >
            {mode === 'mobile' && <CodeButton disabled={!account} onPress={sendCode} />}
          </Field>
          <Pressable
            role="button"
            style={state => [styles.link, pressed(state)]}
            onPress={() => {
              setMode(texts.other)
              setSecret('')
              setFailure('')
            }}
          >
            <Text {...boxed} style={styles.linkText}>
              {texts.otherLink}
            </Text>
          </Pressable>
          {!!failure && (
            <Text role="alert" style={styles.failure}>
              {failure}
            </Text>
          )}
          <Button title="提交" disabled={!isComplete} onPress={submit} />
        </View>
      </ScrollView>
    </KeyboardAvoidingView>
  )
}

function Field({ label, children, ...input }: TextInputProps & { label: string }) {
  const [hasFocus, setHasFocus] = useState(false)
  return (
    <View style={styles.field}>
      <Text style={styles.label}>{label}</Text>
      <View style={[styles.line, hasFocus && styles.focused]}>
        <Input
          {...input}
          aria-label={label}
          autoCapitalize="none"
          autoCorrect={false}
          returnKeyType="done"
          returnKeyLabel="确定"
          onFocus={() => setHasFocus(true)}
          onBlur={() => setHasFocus(false)}
          style={styles.input}
        />
        {children}
      </View>
    </View>
  )
}

function CodeButton({ disabled, onPress }: { disabled: boolean; onPress: () => void }) {
  return (
    <Pressable role="button" disabled={disabled} onPress={onPress} style={state => [styles.code, pressed(state)]}>
      <View style={[styles.codeFrame, disabled && styles.codeOff]}>
        <Text {...boxed} style={[styles.codeText, disabled && styles.codeTextOff]}>
          获取验证码
        </Text>
      </View>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.card },
  content: { flexGrow: 1, alignItems: 'center', paddingHorizontal: 32, paddingVertical: 12 },
  /** Gives way to the keyboard. */
  air: { flexGrow: 1, maxHeight: 72 },
  form: { width: '100%', maxWidth: 400 },
  heading: { marginTop: 20, marginBottom: 20, fontSize: 26, fontWeight: 'bold', color: colors.text },
  field: { marginBottom: 14 },
  label: { fontSize: sizes.text, color: colors.label },
  line: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: 1, borderColor: colors.border },
  focused: { borderColor: colors.blue },
  input: { flex: 1, height: 48, fontSize: sizes.large },
  code: { height: sizes.touch, justifyContent: 'center' },
  codeFrame: { borderWidth: 1, borderColor: colors.blue, borderRadius: sizes.smallRadius, padding: 8 },
  codeOff: { borderColor: colors.border },
  codeText: { fontSize: sizes.small, color: colors.link },
  codeTextOff: { color: colors.faint },
  link: { alignSelf: 'flex-start', height: sizes.touch, justifyContent: 'center', marginBottom: 4 },
  failure: { marginBottom: sizes.gap, fontSize: sizes.text, color: colors.red },
  linkText: { fontSize: sizes.text, color: colors.link },
})
