/*
 * Moves points from the user's account to another one over three screens. The first looks up the
 * payee by sign-in name or phone number, refuses the user himself and passes the file on. The
 * second asks for the amount, sends the transfer and passes on how it went, which the third turns
 * into a title, an icon and either the details or a note. The screens share nothing but navigation
 * params: toAccount travels through them so that the last one can show what was typed.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { Icon } from '../../components/Icon'
import { Input } from '../../components/Input'
import { act, amountIn, Page, readMe, step, TextRow, useSubmit } from '../../components/kit'
import { Picture } from '../../components/Picture'
import { usePlace } from '../../components/screenContext'
import { colors, sizes } from '../../components/theme'
import { readRows, useSlice } from '../../models'
import { sameId } from '../../records/fields'
import { succeeded } from '../../services/api'
import { navigate, type ScreenProps } from '../../services/navigation'
import { transferCents } from '../../services/operations/kaizen'
import { queryUser } from '../../services/operations/people'
import { showToast } from '../../services/toast'

const noNetwork = '操作失败，请检查网络'

/** Finds the file of whoever signs in with this name or has this number; null when there is nobody. */
const findPayee = async (account: string) => {
  // The sign-in name is asked first and the number only if that found no employee, so a matching
  // name wins over a matching number.
  for (const question of [{ USER_NAME$eq: account }, { MOBILE$eq: account }]) {
    const answer = await queryUser(question)
    // Stops at the first missing answer. Going on could end in null, and a broken connection would
    // then be reported as an account that does not exist.
    if (!answer) return undefined
    // "none" comes as any code, also as 500
    const employeeId = answer.dataSource?.at(0)?.employeeId
    if (!employeeId) continue
    // An employee without a file counts as nobody: `at(0)` of an empty list is undefined, and `??`
    // makes null of it.
    const files = await readRows('employee', { ID$eq: employeeId })
    return files && (files.at(0) ?? null)
  }
  return null
}

export function TransferCents() {
  const { userId } = useSlice('login')
  const [toAccount, setToAccount] = useState('')
  const place = usePlace()
  const find = async () => {
    const payee = await findPayee(toAccount)
    // The lookup takes time. Once the user has left this screen, neither a message nor the next
    // screen may appear.
    if (place.current !== 'here') return
    // null says that nobody has this account, undefined that the question could not be answered,
    // and each has its own message.
    if (!payee) showToast(payee === null ? '账号不存在，请重新输入' : noNetwork)
    else if (sameId(payee.userId, userId)) showToast('不能转给自己，请重新输入')
    else navigate('ConfirmTransfer', { ...payee, toAccount })
  }
  return (
    <Page buttons={<Button title="下一步" disabled={!toAccount} onPress={find} />}>
      <TextRow
        label="对方账户"
        placeholder="对方APP登录账号/手机号码"
        autoCapitalize="none"
        autoCorrect={false}
        value={toAccount}
        onChangeText={setToAccount}
      />
      <Text style={styles.note}>积分将实时转入对方账户，无法退款</Text>
    </Page>
  )
}

export function ConfirmTransfer({ params: payee }: ScreenProps<'ConfirmTransfer'>) {
  const { userId } = useSlice('login')
  const [amount, setAmount] = useState('')
  const submit = useSubmit()
  const place = usePlace()
  const move = async () => {
    // Number('') is 0 and Number('abc') is NaN. The negated comparison refuses both, and negative
    // amounts too, whereas `<= 0` would let NaN pass.
    if (!(Number(amount) > 0)) return '转账数额须大于 0'
    // Only names and departments come from here. The paying account is the userId of the sign-in,
    // so the transfer also goes out when readMe gives nothing.
    const me = await readMe()
    const transfer = {
      from: userId,
      to: payee.userId,
      amount,
      fromName: me?.realName,
      toName: payee.realName,
      toDepartment: payee.departmentName,
      fromDepartment: me?.departmentName,
    }
    // nobody else takes anything from this account
    const balance = { called: '积分', by: -Number(amount), isOwn: true }
    // The step comes with the balance it is to change: typing 50 sends the text '50' as amount and
    // expects totalCents of this user to move by -50.
    const answer = await act(`转给${payee.realName} ${amount}积分`, [
      step(transferCents, transfer, amountIn('cents', { USER_ID$eq: userId }, 'totalCents', balance)),
    ])
    // who comes back here does not send it again by mistake
    if (succeeded(answer)) setAmount('')
    // what was refused has its page as well
    return answer?.res && place.current !== 'gone' ? { ...answer, code: 200 } : answer
  }
  const confirm = () =>
    submit(move, {
      isForm: true,
      refreshes: 'refreshMyCents',
      failure: noNetwork,
      // An undefined res stands for success. `amount` is the value from the render in which the
      // button was pressed, so clearing the field in move does not empty it on the result page.
      leave: ({ res: result = 'success' }) =>
        navigate('TransferResult', { result, amount, toName: payee.realName, toAccount: payee.toAccount }),
    })
  return (
    <Page buttons={<Button title="确认转账" disabled={!amount} onPress={confirm} />}>
      <View style={styles.payee}>
        <Picture reference={payee.headImgUrl} size={80} icon="user" />
        <Text style={styles.name}>{payee.realName}</Text>
        <Text style={styles.position}>{payee.positionTitle}</Text>
      </View>
      <View style={styles.amount}>
        <Text style={styles.caption}>转账数额</Text>
        <View style={styles.line}>
          <Text style={styles.yuan}>¥</Text>
          <Input
            accessibilityLabel="转账数额"
            style={styles.input}
            numeric
            selectTextOnFocus
            clearButtonMode="while-editing"
            inputAccessoryViewButtonLabel="完成"
            value={amount}
            onChangeText={setAmount}
          />
        </View>
      </View>
    </Page>
  )
}

/**
 * The keys are the very texts that arrive as `result`; a text without an entry here gets the
 * general failure below.
 */
const outcomes = {
  success: { title: '转账成功', icon: 'emoji-happy', color: colors.green },
  余额不足: { title: '余额不足', icon: 'emoji-sad', color: colors.orange },
} as const
const failure = { title: '转账失败', icon: 'emoji-neutral', color: colors.faint } as const

export function TransferResult({ params: { result, amount, toName, toAccount } }: ScreenProps<'TransferResult'>) {
  // The cast only satisfies the type checker. At run time an unknown text yields undefined, which
  // is why `??` is needed.
  const { title, icon, color } = outcomes[result as keyof typeof outcomes] ?? failure
  return (
    <Page buttons={<Button title="返回我的积分页" onPress={() => navigate('MyCents')} />}>
      <View style={styles.result}>
        <Icon name={icon} size={100} color={color} />
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        {result === 'success' ? (
          <>
            <Text style={styles.text}>姓名：{toName}</Text>
            <Text style={styles.text}>账号：{toAccount}</Text>
            <Text style={styles.text}>数额：{amount}</Text>
          </>
        ) : (
          <Text style={styles.text}>
            注：如果对方尚未通过改善活动获取过积分，则系统“还没有”为其建立积分账户，无法参与转账活动
          </Text>
        )}
      </View>
    </Page>
  )
}

const styles = StyleSheet.create({
  note: { padding: sizes.edge, fontSize: sizes.small, lineHeight: 20, color: colors.faint },
  payee: { alignItems: 'center', paddingVertical: 24, gap: 6 },
  name: { marginTop: 4, fontSize: sizes.title, fontWeight: '600', color: colors.text },
  position: { fontSize: sizes.text, color: colors.label },
  amount: { padding: sizes.edge, backgroundColor: colors.card },
  caption: { fontSize: sizes.text, color: colors.label },
  line: { flexDirection: 'row', alignItems: 'center', gap: sizes.gap },
  yuan: { fontSize: 30, fontWeight: '600', color: colors.text },
  input: { flex: 1, height: 64, fontSize: 34, color: colors.text },
  result: { alignItems: 'center', padding: 24, gap: 8 },
  title: { marginVertical: 8, fontSize: 24, fontWeight: '600', color: colors.text },
  text: { fontSize: sizes.large, lineHeight: 26, color: colors.label },
})
