import { useEffect, useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, Switch, Text, TextInput, View, type TextInputProps } from 'react-native'
import { dispatch, useSlice } from '../../models'
import { sameId, type Id } from '../../records/fields'
import { succeeded, type ListAnswer } from '../../services/families'
import { showToast } from '../../services/toast'
import { Icon } from '../Icon'
import { Overlay } from '../Overlay'
import { RadioGroup } from '../RadioGroup'
import { colors, sizes } from '../theme'
import { Panel } from './Panel'

interface Choice<T> {
  label: string
  value: T
}

/** A label at the left, or above, and whatever belongs to it. */
export const Row = ({ label, stacked, children }: { label: string; stacked?: boolean; children?: ReactNode }) => (
  <View style={[styles.row, stacked && styles.stacked]}>
    <Text style={[styles.label, stacked && styles.above]}>{label}</Text>
    <View style={stacked ? styles.below : styles.content}>{children}</View>
  </View>
)

/** A value to read; nothing stands there while the record lacks it. */
export const InfoRow = ({ label, tone, children }: { label: string; tone?: 'red'; children?: ReactNode }) => (
  <Row label={label}>
    <Text selectable style={[styles.value, tone && { color: colors[tone] }]}>
      {children}
    </Text>
  </Row>
)

type TextRowProps = { label: string; numeric?: boolean; wrong?: boolean } & Pick<
  TextInputProps,
  | 'value'
  | 'onChangeText'
  | 'placeholder'
  | 'multiline'
  | 'maxLength'
  | 'onEndEditing'
  | 'onSubmitEditing'
  | 'secureTextEntry'
  | 'autoComplete'
>

export const TextRow = ({ label, numeric, wrong, multiline, placeholder = '请输入', ...input }: TextRowProps) => (
  <Row label={label} stacked={multiline}>
    <TextInput
      accessibilityLabel={label}
      style={[styles.input, multiline && styles.tall, wrong && { color: colors.red }]}
      placeholder={placeholder}
      placeholderTextColor={colors.faint}
      keyboardType={numeric ? 'numeric' : 'default'}
      returnKeyType={multiline ? undefined : 'done'}
      selectTextOnFocus={!multiline}
      multiline={multiline}
      {...input}
    />
  </Row>
)

interface RadioRowProps<T> {
  label: string
  choices: readonly Choice<T>[]
  value: T | null | undefined
  onChange: (value: T) => void
  /** Stands there when there is nothing to choose from. */
  empty?: string
}

export const RadioRow = <T,>({ label, ...group }: RadioRowProps<T>) => (
  <Row label={label}>
    <View style={styles.choices}>
      <RadioGroup {...group} />
    </View>
  </Row>
)

export const SwitchRow = ({
  label,
  value,
  onChange,
}: {
  label: string
  value: boolean
  onChange: (on: boolean) => void
}) => (
  <Row label={label}>
    <Switch
      accessibilityLabel={label}
      value={value}
      onValueChange={onChange}
      trackColor={{ true: colors.blue }}
      // the browser's switch has a colour of its own for "on"
      {...{ activeThumbColor: colors.card }}
    />
  </Row>
)

interface OpenRowProps {
  label: string
  chosen: ReactNode
  /** Stands there as long as nothing is chosen. */
  unchosen?: string
  onPress: () => void
}

/** Shows what was chosen and opens what it is chosen in. */
export const OpenRow = ({ label, chosen, unchosen = '选择', onPress }: OpenRowProps) => (
  <Pressable accessibilityRole="button" accessibilityLabel={label} onPress={onPress}>
    <Row label={label}>
      <Text style={[styles.value, !chosen && styles.placeholder]}>{chosen || unchosen}</Text>
      <Icon name="chevron-right" size={18} color={colors.faint} />
    </Row>
  </Pressable>
)

interface PickRowProps<T> {
  label: string
  chosen: ReactNode
  choices: readonly Choice<T>[]
  onPick: (value: T) => void
  /** The label of the choices, where it differs from the row's. */
  title?: string
  empty: string
  /** A choice hides the panel; without this it stays open until "确定". */
  closes?: boolean
  unchosen?: string
}

/** A choice from a short list in a panel. */
export const PickRow = <T,>({
  label,
  chosen,
  unchosen,
  choices,
  onPick,
  title = label,
  empty,
  closes,
}: PickRowProps<T>) => {
  const [open, setOpen] = useState(false)
  return (
    <>
      <OpenRow label={label} chosen={chosen} unchosen={unchosen} onPress={() => setOpen(true)} />
      <Panel visible={open} onClose={() => setOpen(false)}>
        <RadioRow
          label={title}
          choices={choices}
          value={choices.find(choice => choice.label === chosen)?.value}
          onChange={value => {
            onPick(value)
            if (closes) setOpen(false)
          }}
          empty={empty}
        />
      </Panel>
    </>
  )
}

interface SearchRowProps<R> {
  label: string
  chosen: ReactNode
  placeholder: string
  search: (keyword: string) => Promise<ListAnswer<R> | undefined>
  caption: (hit: R, index: number) => string
  onPick: (hit: R) => void
}

/** A choice from what the backend finds for a keyword. The hits stay for the next opening. */
export const SearchRow = <R,>({ label, chosen, placeholder, search, caption, onPick }: SearchRowProps<R>) => {
  const [open, setOpen] = useState(false)
  const [keyword, setKeyword] = useState('')
  const [hits, setHits] = useState<R[]>([])
  const submit = async () => {
    const answer = await search(keyword)
    if (!succeeded(answer)) return showToast('加载失败，请检查网络')
    setHits(answer.dataSource ?? [])
  }
  return (
    <>
      <OpenRow label={label} chosen={chosen} onPress={() => setOpen(true)} />
      <Overlay visible={open} onClose={() => setOpen(false)} place="bottom">
        <View style={styles.searchBar}>
          <Icon name="magnifying-glass" size={18} color={colors.faint} />
          <TextInput
            autoFocus
            accessibilityLabel={placeholder}
            style={styles.search}
            placeholder={placeholder}
            placeholderTextColor={colors.faint}
            returnKeyType="search"
            clearButtonMode="while-editing"
            value={keyword}
            onChangeText={setKeyword}
            onSubmitEditing={submit}
          />
          <Pressable accessibilityRole="button" onPress={submit} style={styles.searchButton}>
            <Text style={styles.link}>搜索</Text>
          </Pressable>
          <Pressable accessibilityRole="button" onPress={() => setOpen(false)} style={styles.searchButton}>
            <Text style={styles.link}>取消</Text>
          </Pressable>
        </View>
        <View style={styles.hits}>
          <RadioGroup
            choices={hits.map((hit, index) => ({ label: caption(hit, index), value: hit }))}
            value={undefined}
            onChange={hit => {
              onPick(hit)
              setOpen(false)
            }}
            empty="暂无数据"
          />
        </View>
      </Overlay>
    </>
  )
}

/** The production lines, loaded when a screen first needs them. */
export function useLines() {
  const { lineData } = useSlice('line')
  const missing = lineData.length === 0
  useEffect(() => {
    if (missing) dispatch({ type: 'line/fetch' })
    // Once per screen: a plant without lines must not ask for ever
    // eslint-disable-next-line react/exhaustive-deps
  }, [])
  return lineData
}

/** The name of a line by its id; nothing while the line is not known. */
export function useLineName() {
  const lines = useLines()
  return (id: Id | null | undefined) => lines.find(line => sameId(line.lineId, id))?.lineName
}

type LineRowProps = { label?: string; value: unknown; onChange: (line: Id) => void; empty?: string }

/** A production line, chosen in the row itself. */
export const LineRow = ({ label = '所属产线： ', empty = '暂无产线信息', value, onChange }: LineRowProps) => (
  <RadioRow
    label={label}
    choices={useLines().map(line => ({ label: line.lineName ?? '', value: line.lineId ?? '' }))}
    value={value as Id | null | undefined}
    onChange={onChange}
    empty={empty}
  />
)

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: sizes.touch + 4,
    paddingHorizontal: 16,
    paddingVertical: 4,
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  label: { maxWidth: '62%', paddingRight: 12, fontSize: sizes.text, color: colors.label },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  choices: { flexShrink: 1 },
  value: { flexShrink: 1, textAlign: 'right', fontSize: sizes.text, lineHeight: 22, color: colors.text },
  placeholder: { color: colors.faint },
  input: {
    flex: 1,
    height: sizes.touch,
    fontSize: sizes.text,
    color: colors.text,
    textAlign: 'right',
    // the caret shows where one types
    outlineStyle: 'none' as 'solid',
  },
  stacked: { flexDirection: 'column', alignItems: 'stretch' },
  above: { paddingTop: 10 },
  below: { flexDirection: 'row' },
  tall: { height: 140, paddingVertical: 8, lineHeight: 22, textAlign: 'left', textAlignVertical: 'top' },
  searchBar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 16,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  search: {
    flex: 1,
    height: sizes.touch + 4,
    marginLeft: 8,
    fontSize: sizes.text,
    color: colors.text,
    outlineStyle: 'none' as 'solid',
  },
  searchButton: { height: sizes.touch, justifyContent: 'center', paddingHorizontal: 12 },
  link: { fontSize: sizes.text, color: colors.blue },
  hits: { minHeight: 240, padding: 16 },
})
