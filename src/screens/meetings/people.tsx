/*
 * Keeps lists of invitees, shows them as rows to tick, and searches employees to add to them. A
 * list is not changed in place: flip makes a new array, onChange hands it to the owner, and it
 * comes back as chosen. Employee rows are first turned into the same shape, so that one set of
 * helpers serves both kinds.
 */
import { useState } from 'react'
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native'
import { Button } from '../../components/Button'
import { ControlledCheckBox } from '../../components/CheckBox'
import { Icon } from '../../components/Icon'
import { Input } from '../../components/Input'
import { CardList, OpenRow } from '../../components/kit'
import { Overlay } from '../../components/Overlay'
import { PersonBadge } from '../../components/PersonBadge'
import { TextButton } from '../../components/TextButton'
import { boxed, colors, sizes } from '../../components/theme'
import { useOwnList } from '../../models'
import { sameId } from '../../records/fields'
import type { Invitation } from '../../records/meetings'

/**
 * An invitation can be passed as it is wherever one of these is expected, since it has both
 * fields.
 */
export type Person = Pick<Invitation, 'inviteeId' | 'inviteeName'>

/**
 * The id alone decides, so two people of the same name stay distinct and a changed name makes no
 * second person.
 */
export const has = (people: readonly Person[], { inviteeId }: Person) =>
  people.some(one => sameId(one.inviteeId, inviteeId))
/**
 * Somebody already listed is taken out, along with any repeated entry of the same id; anybody else
 * goes to the end, which keeps the order of choosing.
 */
export const flip = (people: readonly Person[], person: Person) =>
  has(people, person) ? people.filter(one => !sameId(one.inviteeId, person.inviteeId)) : [...people, person]
/** Each person once. */
export const unique = (people: readonly Person[]) =>
  people.filter((person, place) => !has(people.slice(0, place), person))

interface PersonRowProps {
  person: Person
  note?: string | null
  disabled?: boolean
  isChecked: boolean
  onClick: () => void
}

/**
 * What remains in row goes to the check box unchanged. It is spread first, so the texts and styles
 * set below it cannot be overridden by the caller.
 */
export const PersonRow = ({ person: { inviteeName }, note, ...row }: PersonRowProps) => (
  <ControlledCheckBox
    {...row}
    leftText={inviteeName ?? ''}
    rightText={note ?? undefined}
    rightTextStyle={styles.note}
    containerStyle={styles.person}
  />
)

/**
 * The choice belongs to the parent. Each tick reports the whole new list at once, without waiting
 * for the overlay to be confirmed.
 */
interface OutsidersProps {
  chosen: readonly Person[]
  onChange: (chosen: readonly Person[]) => void
}

/** Finds people of the whole plant by their names. */
export function Outsiders({ chosen, onChange }: OutsidersProps) {
  const [open, setOpen] = useState(false)
  const [keyword, setKeyword] = useState('')
  // fetch is split off so that the rest can be spread onto the list, which gets search as its load
  // and so asks again with the current keyword.
  const { fetch, ...hits } = useOwnList('employee')
  // Tells a search without hits from one not yet made; the empty list has a different text for
  // each.
  const [isAsked, setAsked] = useState(false)
  // The overlay's content takes 85% of the window: 680 of a height of 800. The hook follows a
  // rotation of the device.
  const { height } = useWindowDimensions()
  // Typing only stores the keyword. The button, the search key and the list's own loading all come
  // through here.
  const search = () => {
    setAsked(true)
    return fetch({ cName: keyword })
  }
  const close = () => setOpen(false)
  // Empties the whole choice, including people ticked when the overlay was open before, whereas
  // close leaves it as it is.
  const cancel = () => {
    onChange([])
    close()
  }
  return (
    <>
      <OpenRow label="选择组外接收人" chosen="" unchosen=" " onPress={() => setOpen(true)} />
      <Overlay visible={open} onClose={close}>
        <View style={{ height: height * 0.85 }}>
          <View style={styles.head}>
            <TextButton title="取消" onPress={cancel} style={styles.side} />
            <Text role="heading" {...boxed} style={styles.title}>
              选择组外联系人
            </Text>
            <TextButton title="搜索" onPress={search} style={styles.side} />
          </View>
          <View style={styles.field}>
            <Icon name="magnifying-glass" size={18} color={colors.faint} />
            <Input
              accessibilityLabel="搜索"
              style={styles.input}
              placeholder="搜索"
              returnKeyType="search"
              clearButtonMode="while-editing"
              value={keyword}
              onChangeText={setKeyword}
              onSubmitEditing={search}
            />
          </View>
          <CardList {...hits} load={search} empty={isAsked ? '暂无' : '请输入姓名搜索'}>
            {({ userId, realName, departmentName }) => {
              // The account's userId serves as the invitee's id. Without one there is nothing to
              // invite by, so the row is disabled and its note says so in place of the department.
              const person = { inviteeId: userId, inviteeName: realName }
              return (
                <View style={styles.hit}>
                  <PersonBadge name={realName} />
                  <View style={styles.row}>
                    <PersonRow
                      person={person}
                      note={userId ? departmentName : '没有账号'}
                      disabled={!userId}
                      isChecked={has(chosen, person)}
                      onClick={() => onChange(flip(chosen, person))}
                    />
                  </View>
                </View>
              )
            }}
          </CardList>
          <View style={styles.foot}>
            <Text style={styles.count}>已选择: {chosen.length}人</Text>
            <Button title="确定" onPress={close} />
          </View>
        </View>
      </Overlay>
    </>
  )
}

const styles = StyleSheet.create({
  person: { paddingHorizontal: sizes.edge, backgroundColor: colors.card },
  note: { textAlign: 'right', color: colors.faint },
  head: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: sizes.hairline, borderColor: colors.line },
  side: { paddingHorizontal: sizes.edge, height: 50 },
  title: { flex: 1, textAlign: 'center', fontSize: sizes.large, fontWeight: '600', color: colors.text },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    margin: sizes.gap,
    paddingHorizontal: sizes.gap,
    borderRadius: 22,
    backgroundColor: colors.page,
  },
  input: { flex: 1, height: sizes.touch },
  hit: { flexDirection: 'row', alignItems: 'center', paddingLeft: sizes.edge },
  row: { flex: 1 },
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: 8,
    paddingHorizontal: sizes.edge,
    borderTopWidth: sizes.hairline,
    borderColor: colors.line,
  },
  count: { fontSize: sizes.text, color: colors.text },
})
