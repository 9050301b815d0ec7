import { useState, type ReactNode } from 'react'
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native'
import { useOwnRows, type FilterOf, type Source } from '../../models'
import type { EmployeeRecord } from '../../records/people'
import type { ListAnswer } from '../../services/api'
import { formatClock, formatDate, formatDateClock, formatMonth, type Moment } from '../../services/dates'
import { queryEmployee } from '../../services/operations/people'
import { showToast } from '../../services/toast'
import { DatePicker } from '../DatePicker'
import { Icon } from '../Icon'
import { Input } from '../Input'
import { Overlay } from '../Overlay'
import type { Choice } from '../RadioGroup'
import { boxed, colors, pressed, sizes } from '../theme'
import { Choices, LoadedChoices, people, type ChoicesProps } from './Choices'
import { Panel } from './Panel'
import { Row } from './rows'
import { Section } from './Section'
import type { Loading } from './useRows'

interface Chosen {
  label: string
  chosen: ReactNode
  /** Stands there as long as nothing is chosen. */
  unchosen?: string
}

/** Shows what was chosen and opens what it is chosen in. */
export const OpenRow = ({ label, chosen, unchosen = '选择', onPress }: Chosen & { onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={pressed}>
    <Row label={label}>
      <Text style={[styles.value, !chosen && styles.unchosen]}>{chosen || unchosen}</Text>
      <Chevron />
    </Row>
  </Pressable>
)

/** At the right end of what opens something else, as far from the side as a text would be. */
export const Chevron = () => (
  <View style={styles.chevron}>
    <Icon name="chevron-right" size={18} color={colors.faint} />
  </View>
)

interface PanelRowProps extends Chosen {
  /** The heading in the panel, where it differs from the row's label. */
  title?: string
  /** Above the panel, in place of "筛选". */
  head?: string
  /** What one chooses from; it may close the panel. */
  children: (close: () => void) => ReactNode
}

/** Opens a panel, which "确定" or a tap beside it closes. */
export const PanelRow = ({ title, head, children, ...row }: PanelRowProps) => {
  const [open, setOpen] = useState(false)
  const close = () => setOpen(false)
  return (
    <>
      <OpenRow {...row} onPress={() => setOpen(true)} />
      <Panel title={head} visible={open} onClose={close}>
        <Section title={title ?? row.label}>{children(close)}</Section>
      </Panel>
    </>
  )
}

interface PickRowProps<T> extends Omit<PanelRowProps, 'children'> {
  choices: readonly Choice<T>[]
  /** Where the choices are loaded from: until they are there the panel does not call itself empty. */
  from?: Loading
  onChange: (value: T) => void
  /** Stands in the panel when there is nothing to choose from. */
  empty: string
  /** A choice closes the panel; without this it stays open until "确定". */
  closes?: boolean
}

/** A choice from a short list. */
export const PickRow = <T,>({ choices, from, onChange, empty, closes, ...row }: PickRowProps<T>) => (
  <PanelRow {...row}>
    {close => (
      <LoadedChoices
        from={from}
        choices={choices}
        value={choices.find(choice => choice.label === row.chosen)?.value}
        onChange={value => {
          onChange(value)
          if (closes) close()
        }}
        empty={empty}
      />
    )}
  </PanelRow>
)

type ChoiceRowProps<S extends Source, V> = Omit<PanelRowProps, 'children' | 'chosen'> &
  ChoicesProps<S, V> & { closes?: boolean }

/** A choice from records that are loaded for it. */
export const ChoiceRow = <S extends Source, V extends string>(props: ChoiceRowProps<S, V>) => {
  const { label, title, head, unchosen, closes, onChange, ...group } = props
  return (
    <PanelRow label={label} title={title} head={head} unchosen={unchosen} chosen={group.value}>
      {close => (
        <Choices
          {...group}
          onChange={value => {
            onChange(value)
            if (closes) close()
          }}
        />
      )}
    </PanelRow>
  )
}

interface SearchRowProps<R> extends Chosen {
  placeholder: string
  search: (keyword: string) => Promise<ListAnswer<R> | undefined>
  choices: (hits: readonly R[]) => readonly Choice<R>[]
  onChange: (hit: R) => void
}

/** For a list whose question is the search itself. */
const run = <R,>(search?: () => Promise<ListAnswer<R> | undefined>) => search!()

/** A choice from what the backend finds for a keyword. The hits stay for the next opening. */
export const SearchRow = <R extends object>({ placeholder, search, choices, onChange, ...row }: SearchRowProps<R>) => {
  const [open, setOpen] = useState(false)
  const [keyword, setKeyword] = useState('')
  const [isAsked, setAsked] = useState(false)
  const [picked, setPicked] = useState<R>()
  const { fetch, clear, ...hits } = useOwnRows(run<R>)
  const submit = () => {
    setAsked(true)
    clear()
    return fetch(() => search(keyword))
  }
  return (
    <>
      <OpenRow {...row} onPress={() => setOpen(true)} />
      <Overlay visible={open} onClose={() => setOpen(false)} place="bottom">
        <SearchBar autoFocus placeholder={placeholder} value={keyword} onChangeText={setKeyword} onSearch={submit}>
          <BarButton title="取消" onPress={() => setOpen(false)} />
        </SearchBar>
        <ScrollView style={styles.hits} keyboardShouldPersistTaps="handled">
          <LoadedChoices
            from={hits}
            choices={choices(hits.rows)}
            // of several with one name the row does not tell which it was
            value={row.chosen ? picked : undefined}
            onChange={hit => {
              setPicked(hit)
              onChange(hit)
              setOpen(false)
            }}
            empty={isAsked ? '暂无数据' : undefined}
            isFound
          />
        </ScrollView>
      </Overlay>
    </>
  )
}

interface PersonRowProps extends Omit<SearchRowProps<EmployeeRecord>, 'search' | 'choices'> {
  /** Whom a name finds, where that is not everybody who has it in his own. */
  query?: (name: string) => FilterOf<'employee'>
  /** Stands before each name. */
  mark?: (index: number) => string
}

/** A choice of one person by his name. */
export const PersonRow = ({ query = name => ({ REAL_NAME$like: name }), mark, ...row }: PersonRowProps) => {
  const search = async (name: string) => {
    if (name) return queryEmployee(query(name))
    // it would find everybody
    showToast('请输入姓名')
    return { code: 200 }
  }
  return <SearchRow search={search} choices={rows => people(rows, mark)} {...row} />
}

interface SearchBarProps {
  placeholder: string
  value: string
  onChangeText: (keyword: string) => void
  onSearch: () => unknown
  autoFocus?: boolean
  maxLength?: number
  /** What the button says. */
  action?: string
  /** Further buttons. */
  children?: ReactNode
}

export const SearchBar = ({ placeholder, onSearch, action = '搜索', children, ...input }: SearchBarProps) => (
  <View style={styles.searchBar}>
    <Icon name="magnifying-glass" size={18} color={colors.faint} />
    <Input
      accessibilityLabel={placeholder}
      style={styles.search}
      placeholder={placeholder}
      returnKeyType="search"
      clearButtonMode="while-editing"
      onSubmitEditing={() => void onSearch()}
      {...input}
    />
    <BarButton title={action} onPress={onSearch} />
    {children}
  </View>
)

const BarButton = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={state => [styles.barButton, pressed(state)]}>
    <Text {...boxed} style={styles.link}>
      {title}
    </Text>
  </Pressable>
)

const momentTexts = { date: formatDate, month: formatMonth, datetime: formatDateClock, time: formatClock }

interface DateRowProps extends Omit<Chosen, 'chosen'> {
  mode?: keyof typeof momentTexts
  value: Moment | null | undefined
  /** Receives the start of the day, the month or the minute. */
  onChange: (moment: Date) => void
  /** Nothing before it can be picked. */
  earliest?: Date
  /** Nothing after it can be picked. */
  latest?: Date
  /** Above the wheels. */
  title?: string
}

/** A day; with another `mode` a month, a time, or both day and time. */
export const DateRow = ({ mode = 'date', value, onChange, earliest, latest, title, ...row }: DateRowProps) => {
  const [open, setOpen] = useState(false)
  return (
    <>
      <OpenRow {...row} chosen={momentTexts[mode](value)} onPress={() => setOpen(true)} />
      <DatePicker
        visible={open}
        mode={mode}
        value={value}
        earliest={earliest}
        latest={latest}
        title={title}
        onChange={onChange}
        onClose={() => setOpen(false)}
      />
    </>
  )
}

const styles = StyleSheet.create({
  value: { flexShrink: 1, minWidth: 0, textAlign: 'right', fontSize: sizes.text, lineHeight: 22, color: colors.text },
  unchosen: { color: colors.faint },
  chevron: { marginLeft: 2, marginRight: -5 },
  searchBar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: sizes.edge,
    paddingRight: sizes.edge - 12,
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  search: { flex: 1, height: 50, marginLeft: 8 },
  barButton: { height: sizes.touch, justifyContent: 'center', paddingHorizontal: 12 },
  link: { fontSize: sizes.text, color: colors.link },
  hits: { minHeight: 240, paddingHorizontal: sizes.edge, paddingVertical: 8 },
})
