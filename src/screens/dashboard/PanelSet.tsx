/*
 * Edits the stored dashboard panels as a draft and writes them back in one go. The shared list has
 * to be known before the form mounts, because the form copies it once into local state, with one
 * draft for the plant and one for a line. A tap on a figure or a line changes only its draft.
 * Saving checks both drafts, hands the whole list to savePanels and goes back, while leaving the
 * screen any other way drops them. Figures are added in a sheet and removed there or by their
 * chip, through the same toggle.
 */
import { useEffect, useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { Icon } from '../../components/Icon'
import { IconButton } from '../../components/IconButton'
import { Heading, Missing, OpenRow, Page, Panel, useLines } from '../../components/kit'
import { boxed, colors, pressed, sizes } from '../../components/theme'
import { sameId } from '../../records/fields'
import { goBack } from '../../services/navigation'
import type { PanelSettings } from '../../services/storage'
import { showToast } from '../../services/toast'
import { lineKpis, plantKpis } from './kpis'
import { isPlant, loadPanels, savePanels, toggled, useChosenPanels } from './panels'

/** Chooses what the dashboard shows on this phone: the plant, one production line, and their figures. */
export function PanelSet() {
  // Undefined means not loaded yet, and then nothing is drawn. An empty list is truthy, so a user
  // who has chosen nothing still gets the form.
  const chosen = useChosenPanels()
  // The `void` keeps the promise from being returned to React as a cleanup function. The call ends
  // at once when the list is already known.
  useEffect(() => void loadPanels(), [])
  return chosen && <Choice chosen={chosen} />
}

/**
 * Both drafts start from the list of the first render. A later change to the shared list does not
 * overwrite what the user is editing.
 */
function Choice({ chosen }: { chosen: PanelSettings[] }) {
  // If several stored panels belong to the plant, the last one wins, and saving then keeps that
  // one only. The same goes for lines below. Without a match the draft is undefined.
  const [plant, setPlant] = useState<Partial<PanelSettings> | undefined>(chosen.findLast(isPlant))
  const [line, setLine] = useState<Partial<PanelSettings> | undefined>(chosen.findLast(panel => !isPlant(panel)))
  const [isOpen, setIsOpen] = useState(false)
  const { lines, loading } = useLines()

  const save = () => {
    // Tapping the chosen line again leaves a draft whose orgId is undefined, so the draft existing
    // is not enough to go by.
    const hasLine = line?.orgId != null
    // Figures without a line would be lost in the filter below, so they stop the save. A draft
    // with part1 ['次品率'] and no orgId gives the toast, while one with two empty parts is dropped
    // without a word.
    if (!hasLine && (line?.part1?.length || line?.part2?.length)) return showToast('请先选择产线')
    // An untouched plant is undefined and a missing line is false, and the filter removes both.
    // With a plant only, the list has one entry; with neither, an empty list is saved.
    savePanels([plant, hasLine && line].filter((panel): panel is PanelSettings => !!panel))
    goBack()
  }
  // The id '0' is what isPlant looks for, so it is set with each change, even the very first. A
  // plant that was never touched stays undefined and is not stored.
  const changePlant = (change: Partial<PanelSettings>) => setPlant({ ...plant, orgId: '0', orgName: '工厂', ...change })
  // Only the given fields are replaced, so another line takes over the figures chosen so far.
  const changeLine = (change: Partial<PanelSettings>) => setLine({ ...line, ...change })

  return (
    <Page buttons={<Button title="保存" onPress={save} />}>
      <Heading>工厂级面板</Heading>
      <Part
        of="工厂"
        title="板块一"
        offers={plantKpis.part1}
        names={plant?.part1}
        onChange={part1 => changePlant({ part1 })}
      />
      <Part
        of="工厂"
        title="板块二"
        offers={plantKpis.part2}
        names={plant?.part2}
        onChange={part2 => changePlant({ part2 })}
      />
      <Heading>产线级面板</Heading>
      <OpenRow label="选择产线" chosen={line?.orgName} unchosen="未设置" onPress={() => setIsOpen(true)} />
      <Part of="产线" title="板块一" offers={lineKpis} names={line?.part1} onChange={part1 => changeLine({ part1 })} />
      <Part of="产线" title="板块二" offers={lineKpis} names={line?.part2} onChange={part2 => changeLine({ part2 })} />
      <Panel title="选择产线" visible={isOpen} onClose={() => setIsOpen(false)}>
        {lines.map(({ lineId, lineName }) => {
          // Decides between setting and clearing: a tap on the chosen line clears its id and name
          // but leaves its figures in the draft.
          const isChosen = sameId(lineId, line?.orgId)
          return (
            <Offer
              key={lineId}
              name={lineName ?? ''}
              isChosen={isChosen}
              onPress={() =>
                changeLine(
                  isChosen ? { orgId: undefined, orgName: undefined } : { orgId: lineId!, orgName: lineName ?? '' },
                )
              }
            />
          )
        })}
        <Missing {...loading} rows={lines} empty="暂无产线信息" />
      </Panel>
    </Page>
  )
}

interface PartProps {
  of: '工厂' | '产线'
  title: string
  /** The figures to choose from. */
  offers: readonly string[]
  names?: readonly string[]
  /**
   * Receives the complete new list, not the name that was tapped.
   */
  onChange: (names: string[]) => void
}

/**
 * Holds nothing but whether its sheet is open. Names stay undefined until something is chosen and
 * then count as an empty list, which brings up the hint. The sheet stays open after a tap, so
 * several figures can be picked in a row.
 */
function Part({ of, title, offers, names = [], onChange }: PartProps) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <View style={styles.part}>
      <View style={styles.head}>
        <Text style={styles.title}>{title}指标</Text>
        <IconButton icon="plus" label={`添加${of}${title}指标`} color={colors.link} onPress={() => setIsOpen(true)} />
      </View>
      <View style={styles.names}>
        {names.map(name => (
          <Pressable
            key={name}
            role="button"
            aria-label={`移除${of}${title}的${name}`}
            onPress={() => onChange(toggled(names, name))}
            style={state => [styles.touch, pressed(state)]}
          >
            <View style={styles.name}>
              <Icon name="cross" size={16} color={colors.faint} />
              <Text {...boxed} style={styles.text}>
                {name}
              </Text>
            </View>
          </Pressable>
        ))}
        {names.length === 0 && <Text style={styles.hint}>未设置，点击+添加</Text>}
      </View>
      <Panel title={`请选择${title}`} visible={isOpen} onClose={() => setIsOpen(false)}>
        {offers.map(name => (
          <Offer
            key={name}
            name={name}
            isChosen={names.includes(name)}
            onPress={() => onChange(toggled(names, name))}
          />
        ))}
      </Panel>
    </View>
  )
}

interface OfferProps {
  name: string
  isChosen: boolean
  onPress: () => void
}

/**
 * Keeps no state of its own: the tick follows `isChosen`, so it changes only once the parent has
 * taken over the tap.
 */
const Offer = ({ name, isChosen, onPress }: OfferProps) => (
  <Pressable
    role="checkbox"
    aria-checked={isChosen}
    onPress={onPress}
    style={state => [styles.offer, isChosen && styles.chosen, pressed(state)]}
  >
    <Text style={[styles.offerText, isChosen && styles.chosenText]}>{name}</Text>
    {isChosen && <Icon name="check" size={18} color={colors.card} />}
  </Pressable>
)

const styles = StyleSheet.create({
  part: {
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
    paddingBottom: 8,
  },
  head: { flexDirection: 'row', alignItems: 'center', paddingLeft: sizes.edge, paddingRight: sizes.edge - 10 },
  title: { flex: 1, fontSize: sizes.text, color: colors.label },
  names: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8, paddingHorizontal: sizes.edge },
  touch: { minHeight: sizes.touch, justifyContent: 'center' },
  name: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    height: 36,
    paddingLeft: 8,
    paddingRight: sizes.gap,
    borderRadius: 18,
    backgroundColor: colors.page,
  },
  text: { fontSize: sizes.text, color: colors.text },
  hint: { fontSize: sizes.text, lineHeight: 32, color: colors.faint },
  offer: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: sizes.touch,
    paddingHorizontal: sizes.edge,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  chosen: { backgroundColor: colors.blue },
  offerText: { flex: 1, fontSize: sizes.text, color: colors.text },
  chosenText: { color: colors.card },
})
