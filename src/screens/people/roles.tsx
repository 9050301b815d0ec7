/*
 * Lists roles, creates them and shows one with its menu rights. Creating a role leads straight on
 * to picking menus for it, and the detail screen leads to the same picker. The detail screen keeps
 * three things apart: the form for name and remark, the rights, which are removed one at a time,
 * and the holders, which are read only for the deletion.
 */
import {
  Cell,
  DeleteButton,
  Heading,
  keywordHint,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  TextRow,
  useAddButton,
  useFilter,
  useForm,
  useRows,
} from '../../components/kit'
import type { Id } from '../../records/fields'
import { navigate, type ScreenProps } from '../../services/navigation'
import { deleteRole, deleteRoleMenu, putRole, queryRoleMenus, queryUserRoles } from '../../services/operations/people'
import { CreateButton, Grants, telling } from './shared'

export function RbacMgn() {
  const filter = useFilter('role')
  useAddButton(() => navigate('NewRole'))
  return (
    <PagedList
      of="role"
      rowHeight={50}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshRole"
      filter={filter}
      filterRows={<TextRow label="角色名称： " placeholder={keywordHint} {...filter.text('ROLE_NAME$like')} />}
    >
      {role => (
        <RecordCard onPress={() => navigate('RoleDetail', role)}>
          <Cell label="角色名称">{role.roleName}</Cell>
          <Cell label="角色备注">{role.remark}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

export function NewRole() {
  // The id is empty at first. CreateButton writes the new key into it after the first save, so a
  // later save from this same form carries that key.
  const form = useForm(putRole, { id: undefined as Id | undefined, roleName: null, remark: null })
  return (
    <Page
      buttons={<CreateButton form={form} refreshes="refreshRole" open={roleId => navigate('AuthReg', { roleId })} />}
    >
      <TextRow label="角色名称" {...form.text('roleName')} />
      <TextRow label="角色备注" {...form.text('remark')} />
    </Page>
  )
}

/**
 * Wrapped once outside the component, so that each render gives useRows the same function.
 */
const queryGrants = telling(queryRoleMenus, '获取权限资源信息失败！')

/**
 * The role arrives as a whole record from the list and fills the form without being read again.
 */
export function RoleDetail({ params: role }: ScreenProps<'RoleDetail'>) {
  const form = useForm(putRole, { id: null, roleName: null, remark: null }, role)
  // Grants gets this whole object, not just the rows, because it calls load on it after a right
  // was removed.
  const grants = useRows(queryGrants, { roleId: role.id })
  // somebody may have been given the role meanwhile
  const holders = useRows(queryUserRoles, { ROLE_ID$eq: role.id })
  // The deletion passes on the user ids read when the screen was shown, as the condition that they
  // are unchanged. The form has no part in it: typed changes go out only with the save button.
  return (
    <Page
      buttons={
        <>
          <DeleteButton
            title="删除角色"
            record={role}
            remove={(key, shown) => deleteRole(key, shown, holders.unchanged('userId'))}
            question={{
              title: '提醒',
              message: '您将删除该角色及其关联资源，点击确定后无法恢复，所有关联该角色的账户将无法访问相关资源',
            }}
            refreshes="refreshRole"
            failure="删除失败，请检查网络！"
          />
          <SaveButton
            title="提交变更"
            save={form.save}
            question={{ title: '提醒', message: '确定提交您的变更吗？' }}
            refreshes="refreshRole"
            failure="保存失败，请检查网络！"
          />
        </>
      }
    >
      <Heading>角色详情</Heading>
      <TextRow label="角色名称" {...form.text('roleName')} />
      <TextRow label="角色备注" {...form.text('remark')} />
      <Grants
        title="资源权限"
        from={grants}
        name={grant => grant.menuName}
        question="确定删除该资源权限吗？"
        remove={deleteRoleMenu}
        onAdd={() => navigate('AuthReg', { roleId: role.id })}
      />
    </Page>
  )
}
