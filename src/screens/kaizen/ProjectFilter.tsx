/*
 * Turns the choices of four sheets into one query for the list. The sheets share a single set of
 * fields, so a choice stays while another sheet is used, but a search hands queryOf only the names
 * listed for it. The date sheet also lists the kinds, so its search combines both. queryOf drops
 * what was left open and answers undefined if nothing remains, which the list takes as no filter.
 */
import { useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { Icon, type IconName } from '../../components/Icon'
import { Choices, DateRow, Heading, named, Panel, Section, TextRow, useFields } from '../../components/kit'
import { RadioGroup } from '../../components/RadioGroup'
import { boxed, colors, pressed, sizes } from '../../components/theme'
import type { FilterOf } from '../../models'
import { choicesOf, type Id } from '../../records/fields'
import { projectStatuses } from '../../records/kaizen'
import { endOfDay } from '../../services/dates'
import { byId } from './shared'

export type ProjectQuery = NonNullable<FilterOf<'kaizen'>>

/**
 * Functions and not plain objects, so that new Date() is the moment of the search and not of
 * loading the module. The keys are both the labels on screen and the values stored in quick.
 */
const quickFilters: Record<string, () => ProjectQuery> = {
  改善机会: () => ({ STATUS$eq: 0 }),
  逾期项目: () => ({ STATUS$eq: 1, END_DATE$le: new Date() }),
  待评审: () => ({ STATUS$eq: 2 }),
  例行会议: () => ({ IS_REGULAR_MEETING$eq: 1 }),
  持续改善: () => ({ IS_REGULAR_MEETING$eq: 0 }),
}

/**
 * Start and reset values alike; null and the empty string both mean left open. Apart from quick,
 * the keys are filter conditions themselves and go into the query under these names. The casts
 * widen null, since Chosen is taken from this object.
 */
export const nothing = {
  quick: null as string | null,
  /** Points; only finished projects have any. */
  CENTS$le: '',
  CENTS$ge: '',
  CATEGORY$like: null as string | null,
  STATUS$eq: null as number | null,
  DEPARTMENT_ID$eq: null as Id | null,
  REGION_ID$eq: null as Id | null,
  START_DATE$ge: null as Date | null,
  END_DATE$le: null as Date | null,
  TITLE$like: '',
}
type Chosen = typeof nothing

const kinds = ['CATEGORY$like', 'STATUS$eq', 'DEPARTMENT_ID$eq', 'REGION_ID$eq'] as const
/**
 * END_DATE$le gets the end of the picked day, so that a project which ends during that day is
 * still included.
 */
const days = ['START_DATE$ge', 'END_DATE$le'] as const

/** What a sheet asks the backend for; choices that were left open are not sent. */
export const queryOf = (chosen: Chosen, names: readonly (keyof Chosen)[]): ProjectQuery | undefined => {
  // Points count only beside 持续改善: with a minimum of 5 and no maximum the result is
  // IS_REGULAR_MEETING$eq 0 and CENTS$ge 5. Beside another quick filter, or with none, they are
  // ignored.
  const asked = names.includes('quick')
    ? {
        ...(chosen.quick && quickFilters[chosen.quick]()),
        ...(chosen.quick === '持续改善' && { CENTS$le: chosen.CENTS$le, CENTS$ge: chosen.CENTS$ge }),
      }
    : Object.fromEntries(names.map(name => [name, chosen[name]]))
  // Compared with null and '' instead of tested for truth, because 0 is a real condition, as in
  // STATUS$eq 0 for 改善机会.
  const set = Object.entries(asked).filter(([, value]) => value !== null && value !== '')
  return set.length ? Object.fromEntries(set) : undefined
}

/** Four ways to narrow the projects. Each search takes the place of the one before it. */
export function ProjectFilter({ onSearch }: { onSearch: (query: ProjectQuery | undefined) => void }) {
  const choices = useFields(nothing)
  const { text, choice, values, set } = choices
  const search = (names: readonly (keyof Chosen)[]) => onSearch(queryOf(values, names))
  // Puts back just the named fields and starts no search; the list keeps its result until the
  // sheet is confirmed.
  const reset = (names: readonly (keyof Chosen)[]) =>
    set(Object.fromEntries(names.map(name => [name, nothing[name]])) as Partial<Chosen>)
  const sheet = (names: readonly (keyof Chosen)[]) => ({ onReset: () => reset(names), onSearch: () => search(names) })
  return (
    <View style={styles.bar}>
      <Sheet icon="flash" label="快筛˚" title="快捷筛选" {...sheet(['quick', 'CENTS$ge', 'CENTS$le'])}>
        <Section title="快捷筛选">
          <RadioGroup
            choices={Object.keys(quickFilters).map(label => ({ label, value: label }))}
            {...choice('quick')}
          />
        </Section>
        <Heading>积分</Heading>
        <TextRow label="积分最小值" numeric {...text('CENTS$ge')} />
        <TextRow label="积分最大值" numeric {...text('CENTS$le')} />
      </Sheet>
      <Sheet icon="sound-mix" label="分类" title="分类帅选" {...sheet(kinds)}>
        <Section title="部门">
          <Choices of="department" choices={byId} {...choice('DEPARTMENT_ID$eq')} />
        </Section>
        <Section title="区域">
          <Choices of="region" choices={byId} {...choice('REGION_ID$eq')} />
        </Section>
        <Section title="类别">
          <Choices of="kaizenCat" choices={named('catName')} {...choice('CATEGORY$like')} />
        </Section>
        <Section title="状态">
          <RadioGroup choices={choicesOf(projectStatuses)} {...choice('STATUS$eq')} />
        </Section>
      </Sheet>
      <Sheet
        icon="calendar"
        label="日期"
        title="选择时间"
        onReset={() => reset(days)}
        onSearch={() => search([...days, ...kinds])}
      >
        <DateRow
          label="起始日期"
          unchosen="请选择起始日期"
          value={values.START_DATE$ge}
          onChange={day => set({ START_DATE$ge: day })}
        />
        <DateRow
          label="末尾日期"
          unchosen="请选择末尾日期"
          value={values.END_DATE$le}
          onChange={day => set({ END_DATE$le: endOfDay(day) })}
        />
      </Sheet>
      <Sheet icon="magnifying-glass" label="搜索" title="搜索" {...sheet(['TITLE$like'])}>
        {confirm => (
          <TextRow
            label="项目名称"
            placeholder="项目名称关键字"
            autoFocus
            onSubmitEditing={confirm}
            {...text('TITLE$like')}
          />
        )}
      </Sheet>
    </View>
  )
}

interface SheetProps {
  icon: IconName
  label: string
  title: string
  onReset: () => void
  onSearch: () => void
  /**
   * A function receives confirm, so a text row can let the keyboard's submit key do what the
   * panel's confirm button does.
   */
  children: ReactNode | ((confirm: () => void) => ReactNode)
}

function Sheet({ icon, label, title, onReset, onSearch, children }: SheetProps) {
  // Each sheet holds its own open state; closing it without confirming leaves the changed choices
  // in the shared fields.
  const [open, setOpen] = useState(false)
  const close = () => setOpen(false)
  const confirm = () => {
    close()
    onSearch()
  }
  return (
    <>
      <Pressable role="button" onPress={() => setOpen(true)} style={state => [styles.tool, pressed(state)]}>
        <Icon name={icon} size={18} />
        <Text {...boxed} style={styles.label}>
          {label}
        </Text>
      </Pressable>
      <Panel visible={open} title={title} onClose={close} onConfirm={confirm}>
        {typeof children === 'function' ? children(confirm) : children}
        <View style={styles.reset}>
          <Button title="重置" tone="plain" onPress={onReset} />
        </View>
      </Panel>
    </>
  )
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  tool: {
    flex: 1,
    flexDirection: 'row',
    height: sizes.touch,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
  },
  label: { fontSize: sizes.text, color: colors.label },
  reset: { padding: sizes.edge },
})
