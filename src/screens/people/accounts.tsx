/*
 * Manages user accounts: finding them, changing or deleting one, creating one, and giving it
 * roles. The list hands its row to the detail screen, which starts its form from that row and asks
 * only for the roles. Saving, deleting, unbinding a phone and granting roles therefore all name
 * refreshAcc, the refresh the list listens to, so that the next row handed over is a current one.
 * A new account must first have its name checked, and creation then leads on to the screen that
 * grants roles by user id.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ControlledCheckBox } from '../../components/CheckBox'
import {
  act,
  Cell,
  DeleteButton,
  InfoRow,
  keywordHint,
  MobileRow,
  Page,
  PagedList,
  RecordCard,
  Row,
  SaveButton,
  step,
  TextRow,
  useAddButton,
  useFilter,
  useForm,
  useRows,
  useSubmit,
  WholeList,
} from '../../components/kit'
import { TextButton } from '../../components/TextButton'
import { colors, sizes } from '../../components/theme'
import type { Id } from '../../records/fields'
import type { UserAccount } from '../../records/people'
import { succeeded } from '../../services/api'
import { navigate, type ScreenProps } from '../../services/navigation'
import {
  deleteUser,
  deleteUserRole,
  putUser,
  putUserRoles,
  queryRole,
  queryUser,
  queryUserRoles,
} from '../../services/operations/people'
import { AskingSwitch, CountBar, CreateButton, Grants, Status, telling } from './shared'

/**
 * The identity number and the mobile number are compared for equality, so part of one finds
 * nothing; the user name is matched by pattern.
 */
export function AccountMgn() {
  const filter = useFilter('user')
  useAddButton(() => navigate('NewAcc'))
  return (
    <PagedList
      of="user"
      rowHeight={50}
      reloadOn="refreshAcc"
      filter={filter}
      filterRows={
        <>
          <TextRow label="用户名称： " placeholder={keywordHint} {...filter.text('USER_NAME$like')} />
          <TextRow label="身份证号： " {...filter.text('ID_NO$eq')} />
          <TextRow label="手机号码： " keyboardType="phone-pad" {...filter.text('MOBILE$eq')} />
        </>
      }
    >
      {account => {
        // Number lets 1, '1' and true all count as usable. Null becomes 0 and undefined becomes
        // NaN, so an account without the flag is listed as locked.
        const isUsable = Number(account.accountNonLocked) === 1
        return (
          <RecordCard onPress={() => navigate('AccDetail', account)}>
            <Cell label="账号">{account.username}</Cell>
            <Cell label="状态">
              <Status good={isUsable}>{isUsable ? '正常' : '锁定'}</Status>
            </Cell>
          </RecordCard>
        )
      }}
    </PagedList>
  )
}

/**
 * Wrapped once outside the component, so useRows gets the same function on each render instead of
 * a new one.
 */
const queryGrants = telling(queryUserRoles, '获取权限资源信息失败！')

export function AccDetail({ params: account }: ScreenProps<'AccDetail'>) {
  const { id, accountNonLocked } = account
  // The null password must come after the spread of the account. In the other order the sealed
  // text would fill the password field and could be saved as if it had been typed.
  const form = useForm(
    putUser,
    { id: null, accountNonLocked: null, idNo: null, mobile: null, email: null, password: null },
    // some backends answer it, as they have sealed it
    { ...account, password: null },
  )
  const grants = useRows(queryGrants, { userId: id })
  // Two deletions under one title: first the account by the key passed in, then its role links by
  // user id. The links are found by USER_ID and not by their own ids, so one step covers whatever
  // roles the account holds.
  const remove = (key: { ID$eq: Id }, shown: UserAccount) =>
    act(`删除账户${account.username}`, [step(deleteUser, key), step(deleteUserRole, { USER_ID$eq: id })], shown)
  // some accounts are the system's own
  const isFixed = [1, 2].includes(Number(account.status))
  // An account whose status is 1 or 2, as number or as text, can be neither deleted nor saved from
  // these buttons. An empty password field is passed on as undefined, so leaving it blank does not
  // ask for an empty password. The switch tests for both false and 0, because the form may hold
  // the stored number or the boolean set by the switch itself.
  return (
    <Page
      buttons={
        <>
          <DeleteButton
            title="删除账户"
            disabled={isFixed}
            record={{ id, accountNonLocked }}
            remove={remove}
            question={{ title: '提醒', message: '您将删除该账户及其角色关系，点击确定后无法恢复' }}
            refreshes="refreshAcc"
            failure="删除失败，请检查网络！"
          />
          <SaveButton
            title="提交变更"
            disabled={isFixed}
            save={() => form.save({ password: form.values.password || undefined })}
            question={{ title: '提醒', message: '确定提交您的变更吗？如有密码变更，请记住新密码' }}
            refreshes="refreshAcc"
            failure="保存失败，请检查网络！"
          />
        </>
      }
    >
      <InfoRow label="用户名称">{account.username}</InfoRow>
      <AskingSwitch
        label="使用状态"
        value={form.values.accountNonLocked !== false && form.values.accountNonLocked !== 0}
        questions={['确定锁定账户？', '确定解锁账户？']}
        onChange={accountNonLocked => form.set({ accountNonLocked })}
      />
      <TextRow
        label="重置密码"
        placeholder="无更改密码需求，则不用输入"
        secureTextEntry
        autoComplete="new-password"
        {...form.text('password')}
      />
      <TextRow label="身份证号" {...form.text('idNo')} />
      <MobileRow label="联系电话" {...form.text('mobile')} />
      <DeviceRow account={account} />
      <TextRow label="联系邮箱" keyboardType="email-address" autoCapitalize="none" {...form.text('email')} />
      <Grants
        title="角色集合"
        from={grants}
        name={grant => grant.roleName}
        question="确定删除该角色权限吗？"
        remove={deleteUserRole}
        onAdd={() => navigate('RoleReg', { userId: id })}
      />
    </Page>
  )
}

/** The phone on which the account is signed in. */
function DeviceRow({ account: { id, deviceId } }: { account: UserAccount }) {
  // Read from the account only once. The route parameters keep the old deviceId after unbinding,
  // so this state and not the account decides what the row shows from then on.
  const [isBound, setBound] = useState(!!deviceId)
  const submit = useSubmit()
  // Unbinding is a save of the same account with an empty deviceId; the other fields are not sent
  // along.
  const unbind = async () => {
    const done = await submit(() => putUser({ id, deviceId: '' }, { deviceId }), {
      question: { title: '提示', message: '确定解绑该账号已绑定的设备吗？' },
      // the list hands its rows to this screen: an old one would show the phone again
      refreshes: 'refreshAcc',
      failure: '解绑失败，请检查网络重新尝试！',
    })
    // Only a truthy result changes the row; otherwise the button stays and the user can try again.
    if (done) setBound(false)
  }
  return isBound ? (
    <Row label="绑定状态">
      <TextButton title="解绑" color={colors.red} onPress={unbind} />
    </Row>
  ) : (
    <InfoRow label="绑定状态">未绑定</InfoRow>
  )
}

/** An account of that name, or none: whatever else is answered, the backend decides once it is saved. */
const findName: typeof queryUser = async filter => {
  // Folds each answer into a success with one empty row or none, so the number of rows is the
  // whole message. A successful query gives [{}] and later the verdict taken; another answer gives
  // [] and free. The row has no fields, so nothing may be read from it.
  return { code: 200, dataSource: succeeded(await queryUser(filter)) ? [{}] : [] }
}

/** Whether a name can be had: known once somebody asks, and until the name is edited. */
function useNameCheck(name: string) {
  // The name last asked about, or null before the first check. It is kept apart from the name
  // being typed, so keystrokes alone change no query.
  const [asked, setAsked] = useState<string | null>(null)
  const { rows, busy, load } = useRows(findName, { USER_NAME$eq: asked ?? undefined })
  // A verdict holds only for the very name that was asked. After asking for li and typing on to
  // lin, the two differ and the verdict disappears until the next check. While busy there is none
  // either, as the rows may still belong to the previous name.
  const isKnown = !!name && name === asked && !busy
  const verdict = !isKnown ? undefined : rows.length ? 'taken' : 'free'
  // Setting the same name again would change no state and so start no query, which is why an
  // unchanged name is loaded explicitly. A new name starts its query through the changed filter.
  // An empty one is stored as null and never gets a verdict.
  return { verdict, check: () => (name === asked ? void load() : setAsked(name || null)) }
}

export function NewAcc() {
  // The casts on id and username widen their types, since both are read below; a bare null or
  // undefined would leave them too narrow to use.
  const form = useForm(putUser, {
    id: undefined as Id | undefined,
    username: null as string | null,
    password: null,
    realName: null,
    email: null,
    mobile: null,
    idNo: null,
  })
  const { id, username } = form.values
  const { verdict, check } = useNameCheck(username ?? '')
  // An id in the form means that the account exists. From then on the name is shown as plain text,
  // the verdicts vanish, and the button no longer depends on the check. Until then it needs the
  // verdict free, so it is disabled before the first check, during it, and after each edit of the
  // name. The check runs when the name field loses focus.
  return (
    <Page
      buttons={
        <CreateButton
          form={form}
          refreshes="refreshAcc"
          disabled={!id && verdict !== 'free'}
          open={userId => navigate('RoleReg', { userId })}
        />
      }
    >
      {id ? (
        <InfoRow label="用户账号">{username}</InfoRow>
      ) : (
        <TextRow
          label="用户账号"
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="off"
          {...form.text('username')}
          onBlur={check}
        />
      )}
      {!id && verdict === 'taken' && <Text style={[styles.verdict, { color: colors.red }]}>已有相同用户名</Text>}
      {!id && verdict === 'free' && <Text style={[styles.verdict, styles.free]}>该用户名可申请</Text>}
      <TextRow label="用户密码" secureTextEntry autoComplete="new-password" {...form.text('password')} />
      <TextRow label="真实姓名" {...form.text('realName')} />
      <TextRow label="身份证号" {...form.text('idNo')} />
      <MobileRow label="联系电话" {...form.text('mobile')} />
      <TextRow label="联系邮箱" keyboardType="email-address" autoCapitalize="none" {...form.text('email')} />
    </Page>
  )
}

/** Gives an account further roles. */
export function RoleReg({ params: { userId } }: ScreenProps<'RoleReg'>) {
  // Holds the ids ticked on this screen and starts empty: roles the account already has are not
  // ticked beforehand.
  const [ticked, setTicked] = useState<readonly Id[]>([])
  const submit = useSubmit()
  // All ticked roles go out in one call, where id means the user and not a role.
  const grant = () =>
    submit(() => putUserRoles({ id: userId, roleIdList: ticked }), {
      refreshes: 'refreshAcc',
      failure: '保存失败，请重新发送！',
      // Goes to the account list by name instead of one step back, because this screen is opened
      // both from the detail and from the creation of an account.
      leave: () => navigate('AccountMgn'),
    })
  return (
    <View style={styles.page}>
      <CountBar title={`已选择 ${ticked.length} 项 （确定）`} onPress={grant} />
      <WholeList of={queryRole} query={{}} empty="您的账户目前无权受理此类业务！">
        {({ id, roleName }) => {
          // Each click builds a new array, which React needs to notice the change: with 3 and 5
          // ticked, clicking 5 leaves [3], and clicking 7 gives [3, 5, 7].
          const isChecked = ticked.includes(id!)
          return (
            <ControlledCheckBox
              leftText={roleName ?? ''}
              isChecked={isChecked}
              onClick={() => setTicked(isChecked ? ticked.filter(one => one !== id) : [...ticked, id!])}
              containerStyle={styles.role}
            />
          )
        }}
      </WholeList>
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  verdict: { paddingHorizontal: sizes.edge, paddingVertical: 6, textAlign: 'right', fontSize: sizes.small },
  free: { color: '#237804' },
  role: {
    paddingHorizontal: sizes.edge,
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
})
