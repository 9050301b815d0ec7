/*
 * Defines the stages of a project as one ordered table and draws how far a project has come
 * through them. A stage's number is its place in the table counted from 1, and other screens take
 * their field and route names from the same entry. `StageStrip` compares these numbers with
 * `currentStage` and leaves it to its caller, through `entry`, what a row says and where it leads.
 * `splitKeys` and `StagePicture` serve the galleries and the editors alike.
 */
import { Image, Pressable, StyleSheet, Text, View } from 'react-native'
import { Icon } from '../../components/Icon'
import { boxed, colors, pressed, sizes } from '../../components/theme'
import type { KaizenProject } from '../../records/kaizen'
import { pictureUri } from '../../services/pictures'

/** What a project made from a finding goes through, in order. Each stage has its pictures, its milestone and two screens. */
export const stages = [
  { name: '定义', pictures: 'define', milestone: 'msDefine', view: 'Define', editor: 'EditDefine' },
  { name: '测量', pictures: 'measure', milestone: 'msMeasure', view: 'Measure', editor: 'EditMeasure' },
  { name: '分析', pictures: 'analysis', milestone: 'msAnalysis', view: 'Analysis', editor: 'EditAnalysis' },
  { name: '实施', pictures: 'implement', milestone: 'msImplements', view: 'Implement', editor: 'EditImplement' },
  { name: '控制', pictures: 'control', milestone: 'msControl', view: 'Control', editor: 'EditControl' },
] as const
/**
 * `as const` keeps the literal texts, so this is a union of the exact entries. That is what lets
 * `pictures` and `milestone` index a record and `view` name a route under the compiler's check;
 * plain strings would not.
 */
export type Stage = (typeof stages)[number]

/** The stage that a project reaches with its last one saved. */
export const allSaved = stages.length + 1

/** Pictures of a stage are stored as their keys, joined by ",". */
export const splitKeys = (keys: string | null | undefined) =>
  String(keys ?? '')
    .split(',')
    .filter(Boolean)

/**
 * Both the reader's page and other callers can use the strip, since it holds no route of its own.
 */
interface StageStripProps {
  project: KaizenProject | undefined
  /** Where a stage leads; without `open` it only says so. `reached` is whether the project has come that far. */
  entry: (stage: Stage, reached: boolean) => { title: string; open?: () => void }
}

/**
 * `entry` is called for each stage on every render, so it should just describe the row and leave
 * navigating to the `open` it returns. Without `open` the row can't be pressed and its title turns
 * faint.
 */
export const StageStrip = ({ project, entry }: StageStripProps) => {
  // No project, or one without a stage, counts as 0, which lies before the first stage: no row is
  // blue. At 6, one past the last stage, each disc has its tick.
  const current = Number(project?.currentStage ?? 0)
  return (
    <View>
      {stages.map((stage, index) => {
        // With `current` at 3, rows 1 and 2 have a tick and are blue throughout. Row 3 keeps its
        // number on a blue disc, with blue above it and grey below, and rows 4 and 5 are grey.
        const number = index + 1
        const { title, open } = entry(stage, current >= number)
        return (
          <View key={stage.name} style={styles.stage}>
            <View style={styles.track}>
              <View style={[styles.line, current >= number && styles.blue, index === 0 && styles.none]} />
              <View style={[styles.disc, current >= number && styles.blue]}>
                {current > number ? (
                  <Icon name="check" size={16} color={colors.card} />
                ) : (
                  <Text {...boxed} style={styles.number}>
                    {number}
                  </Text>
                )}
              </View>
              <View style={[styles.line, current > number && styles.blue, number === stages.length && styles.none]} />
            </View>
            <Text style={[styles.name, current === number && styles.current]}>{stage.name}</Text>
            <Pressable
              role="button"
              aria-label={`${stage.name}：${title}`}
              disabled={!open}
              onPress={open}
              style={state => [styles.entry, pressed(state)]}
            >
              <Text style={[styles.title, !open && { color: colors.faint }]}>{title}</Text>
            </Pressable>
          </View>
        )
      })}
    </View>
  )
}

/** As wide as what it stands in. */
export const StagePicture = ({ reference }: { reference: string }) => (
  <Image source={{ uri: pictureUri(reference) }} resizeMode="contain" style={styles.picture} />
)

/**
 * The rows have a fixed height and no space between them, so the lower half of one line meets the
 * upper half of the next. `none` hides the outer ends by opacity, because they must still take up
 * room to keep the disc centred. `picture` needs its ratio, as an image from a uri brings no size
 * to the layout: 360 wide becomes 270 high.
 */
const styles = StyleSheet.create({
  stage: { flexDirection: 'row', alignItems: 'center', gap: sizes.gap, height: 52 },
  track: { alignItems: 'center', height: '100%' },
  line: { flex: 1, width: 2, backgroundColor: colors.border },
  none: { opacity: 0 },
  disc: {
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.border,
  },
  blue: { backgroundColor: colors.blue },
  number: { fontSize: sizes.small, fontWeight: '600', color: colors.card },
  name: { flex: 1, fontSize: sizes.text, color: colors.faint },
  current: { color: colors.text, fontWeight: '600' },
  entry: { height: '100%', justifyContent: 'center', paddingLeft: sizes.gap },
  title: { fontSize: sizes.text, color: colors.link },
  picture: { width: '100%', aspectRatio: 9.6 / 7.2, backgroundColor: colors.card },
})
