/*
 * Lets the user pick menus for a role on three nested levels and send them together. The three
 * screens share one Level component and differ in how they mark, pick and open. Each pick builds a
 * new pool with the menuPool functions and stores it in the menuPool slice, from which the next
 * render reads it. The panel behind the count bar shows that same pool, takes entries out of it
 * and sends its ids. The top screen has to come first, since it empties the pool for its role.
 */
import { useLayoutEffect, useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Icon } from '../../components/Icon'
import { IconButton } from '../../components/IconButton'
import { Chevron, Empty, Heading, Panel, useSubmit, WholeList } from '../../components/kit'
import { TextButton } from '../../components/TextButton'
import { card, colors, pressed, sizes } from '../../components/theme'
import { dispatch, getState, useSlice } from '../../models'
import type { Id } from '../../records/fields'
import type { MenuNode, MenuPoolGroup } from '../../records/people'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putRoleMenus, queryMyMenu } from '../../services/operations/people'
import { countOf, isPicked, isTaken, menuIds, pickBelow, pickWhole, takeOut } from './menuPool'
import { CountBar } from './shared'

/**
 * Stores a complete pool, not a change to it, so callers work out the next pool from the one they
 * rendered.
 */
const keep = (pool: MenuPoolGroup[]) => dispatch({ type: 'menuPool/save', payload: pool })
const clear = () => void dispatch({ type: 'menuPool/clear' })

interface LevelProps {
  roleId: Id | null | undefined
  /** null is the top. */
  parentId: string | null | undefined
  empty: string
  /**
   * Decides between the check mark and the plus button; a marked menu cannot be picked again from
   * the list.
   */
  taken: (pool: MenuPoolGroup[], menu: MenuNode) => boolean
  /**
   * Has to return a new array and leave the given one alone, because PoolPanel tells by identity
   * whether the picks have changed while it was sending.
   */
  pick: (pool: MenuPoolGroup[], menu: MenuNode) => MenuPoolGroup[]
  /** Opens what lies below a menu; without it nothing does. */
  open?: (menu: MenuNode) => void
  /** What is picked whole is not opened. */
  closesTaken?: boolean
}

/** One level of the menus that the user has himself; what is picked on any of them goes to the role at once. */
function Level({ roleId, parentId, empty, taken, pick, open, closesTaken }: LevelProps) {
  const { menuPoolData: pool } = useSlice('menuPool')
  const [isOpen, setOpen] = useState(false)
  // At the top the query carries the text 'null' as parentId, not a null value.
  return (
    <View style={styles.page}>
      <CountBar title={`已选择 ${countOf(pool)} 项`} onPress={() => setOpen(true)} />
      <WholeList of={queryMyMenu} query={{ parentId: parentId ?? 'null' }} empty={empty}>
        {menu => {
          const isMarked = taken(pool, menu)
          // A top menu picked whole stays shut, since pickBelow would ignore whatever was chosen
          // under it. The lower levels leave closesTaken out, so there a marked menu still opens
          // and more can be picked below it.
          const opens = open && !(closesTaken && isMarked)
          const name = <Text style={styles.name}>{menu.name}</Text>
          return (
            <View style={styles.menu}>
              {isMarked ? (
                <View aria-label={`已选${menu.name}`} style={styles.mark}>
                  <Icon name="check" color={colors.blue} />
                </View>
              ) : (
                <IconButton icon="plus" label={`选择${menu.name}`} onPress={() => keep(pick(pool, menu))} />
              )}
              {opens ? (
                <Pressable role="button" onPress={() => open(menu)} style={state => [styles.open, pressed(state)]}>
                  {name}
                  <Chevron />
                </Pressable>
              ) : (
                <View style={styles.open}>{name}</View>
              )}
            </View>
          )
        }}
      </WholeList>
      <PoolPanel pool={pool} roleId={roleId} visible={isOpen} onClose={() => setOpen(false)} />
    </View>
  )
}

interface PoolPanelProps {
  pool: MenuPoolGroup[]
  roleId: Id | null | undefined
  visible: boolean
  onClose: () => void
}

function PoolPanel({ pool, roleId, visible, onClose }: PoolPanelProps) {
  const submit = useSubmit()
  // Works on the pool of the render in which it was pressed: its ids are sent, and the same array
  // is compared with the slice after the wait. A pick made during the request puts another array
  // there, which then stays.
  const confirm = async () => {
    // Read when the user confirms, not when the panel renders.
    const { plantId } = getState().login
    const done = await submit(() => putRoleMenus({ id: roleId, plantId, menuIdList: menuIds(pool) }), {
      refreshes: 'refreshRole',
      failure: '保存失败，请重新发送！',
      leave: () => navigate('RbacMgn'),
    })
    // by now the picks may be those for another role
    if (done && getState().menuPool.menuPoolData === pool) clear()
  }
  return (
    <Panel title="已选项" visible={visible} onClose={onClose} onConfirm={confirm}>
      {pool.length === 0 && <Empty>您的已选菜单是空的</Empty>}
      {pool.map(({ parentName, childrenList }) => (
        <View key={parentName}>
          <Heading>{parentName}</Heading>
          <View style={styles.tiles}>
            {childrenList.map(menu => (
              <View key={menu.id} style={styles.tile}>
                <Text style={styles.name}>{menu.name}</Text>
                <IconButton
                  icon="cross"
                  size={18}
                  label={`移除${menu.name}`}
                  onPress={() => keep(takeOut(pool, parentName, { ...menu, id: String(menu.id) }))}
                />
              </View>
            ))}
          </View>
        </View>
      ))}
      {pool.length > 0 && <TextButton title="重置" color={colors.red} onPress={clear} style={styles.reset} />}
    </Panel>
  )
}

/**
 * The top level. Its layout effect empties the pool on mounting and on each change of roleId,
 * before the screen is painted and can be tapped.
 */
export function AuthReg({ params: { roleId } }: ScreenProps<'AuthReg'>) {
  // what was picked for another role and not sent must not come to this one
  useLayoutEffect(() => void clear(), [roleId])
  // isPicked marks a menu only when it was itself picked. One with picks just below it keeps its
  // plus button, and pressing that makes pickWhole replace those picks by the menu.
  return (
    <Level
      roleId={roleId}
      parentId={null}
      empty="您的账户目前无权受理此类业务！"
      taken={isPicked}
      pick={pickWhole}
      open={({ id, name }) => navigate('Menu3L', { parentId: id, parentName: name, roleId })}
      closesTaken
    />
  )
}

/**
 * What the two lower levels have in common. Picks are filed under the menu that was opened, so the
 * pool stays flat: B picked under A gives a group A with B, and C picked under B gives a separate
 * group B with C. isTaken then marks B on the level above through either group.
 */
const below = (parentName: string | null | undefined) => ({
  empty: '已经到底啦！',
  taken: isTaken,
  pick: (pool: MenuPoolGroup[], menu: MenuNode) => pickBelow(pool, parentName ?? '', menu),
})

export const Menu3L = ({ params: { parentId, parentName, roleId } }: ScreenProps<'Menu3L'>) => (
  <Level
    {...below(parentName)}
    roleId={roleId}
    parentId={parentId}
    open={({ id, name }) => navigate('Menu4L', { parentId: id, parentName: name, roleId })}
  />
)

/**
 * The lowest level: it passes no open, so its menus are plain rows that can only be picked.
 */
export const Menu4L = ({ params: { parentId, parentName, roleId } }: ScreenProps<'Menu4L'>) => (
  <Level {...below(parentName)} roleId={roleId} parentId={parentId} />
)

/**
 * In tile the keys after the spread override those of card. A basis of 45% fits two tiles in a
 * row, and the maximum of 49% keeps an odd last tile from growing across the whole width.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  menu: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: sizes.edge,
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  mark: { width: sizes.touch, height: sizes.touch, alignItems: 'center', justifyContent: 'center' },
  open: { flex: 1, flexDirection: 'row', alignItems: 'center', minHeight: sizes.touch + 8 },
  name: { flex: 1, fontSize: sizes.text, lineHeight: 22, color: colors.text },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: sizes.edge },
  tile: {
    ...card,
    margin: 0,
    marginTop: 0,
    marginHorizontal: 0,
    padding: 0,
    paddingLeft: sizes.gap,
    flexBasis: '45%',
    flexGrow: 1,
    maxWidth: '49%',
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.page,
  },
  reset: { marginTop: sizes.gap, alignSelf: 'center', paddingHorizontal: sizes.edge },
})
