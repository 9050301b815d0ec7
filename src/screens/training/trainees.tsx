/*
 * Finds people by an open demand, lets them be ticked, and assigns the ticked ones to a training
 * plan. The selection belongs to the screen that shows the search: every tick hands a whole new
 * list up through `onChange`, and it comes back down as `chosen`. That screen later passes the
 * same list to `invite`, which sends all of them in one request.
 */
import { useState } from 'react'
import { ControlledCheckBox } from '../../components/CheckBox'
import { act, Missing, SearchBar, step, useRows } from '../../components/kit'
import { LongList } from '../../components/LongList'
import { TextButton } from '../../components/TextButton'
import { colors, sizes } from '../../components/theme'
import { unchanged } from '../../models'
import { sameId, type Id } from '../../records/fields'
import type { CompetencyDemand } from '../../records/talent'
import { updateCompetencyDemand } from '../../services/operations/talent'

/** What somebody is to learn, and how well. */
export const levelOf = ({ demandSubject, demandLevel }: CompetencyDemand) =>
  `${demandSubject ?? ''} ${demandLevel ?? ''}级`

/** A trainee is somebody whose demand belongs to the plan. */
export const invite = (trainingProgramId: Id | null | undefined, demands: readonly CompetencyDemand[]) => {
  // The keys are taken as present, since the demands come from stored rows.
  const ids = demands.map(({ id }) => id!)
  // Names what must still hold when the invitation is sent: status and plan of these demands are
  // as they were when chosen. Somebody invited elsewhere in the meantime would differ in them.
  const areFree = unchanged('competencyDemand', { ID$in: ids }, demands, 'status', 'trainingProgramId')
  const names = demands.map(({ employeeName }) => employeeName).join('、')
  // All trainees go in a single step, their keys as JSON text: 4 and 7 become "[4,7]".
  return act(
    `${names} 参加培训`,
    [step(updateCompetencyDemand, { trainingProgramId, ids: JSON.stringify(ids) })],
    areFree,
  )
}

interface TraineeChecksProps {
  trainees: readonly CompetencyDemand[]
  chosen: readonly CompetencyDemand[]
  onChange: (chosen: readonly CompetencyDemand[]) => void
}

export const TraineeChecks = ({ trainees, chosen, onChange }: TraineeChecksProps) =>
  trainees.map(trainee => {
    // Serves twice: its length tells whether the trainee is chosen, and it is the new selection
    // once the tick is removed. With three chosen and two left over, the trainee was among them.
    const others = chosen.filter(({ id }) => !sameId(id, trainee.id))
    const isChecked = others.length < chosen.length
    return (
      <ControlledCheckBox
        key={trainee.id}
        leftText={trainee.employeeName ?? ''}
        rightText={levelOf(trainee)}
        isChecked={isChecked}
        containerStyle={row}
        onClick={() => onChange(isChecked ? others : [...chosen, trainee])}
      />
    )
  })

interface DemandSearchProps extends Omit<TraineeChecksProps, 'trainees'> {
  /** In a panel "取消" closes that. */
  inPanel?: boolean
}

/** Finds people by what they still have to learn. Who was chosen stays in sight whatever is looked for next. */
export function DemandSearch({ chosen, onChange, inPanel }: DemandSearchProps) {
  const [keyword, setKeyword] = useState('')
  // `keyword` follows the typing, `asked` is what was last searched for. Only `asked` enters the
  // query, so typing alone doesn't change what is looked for.
  const [asked, setAsked] = useState('')
  const found = useRows('competencyDemand', {
    STATUS$eq: 0,
    ...(asked && { DEMAND_SUBJECT$like: asked }),
  })
  // Setting the same keyword again would change no state and so start no request; a repeated
  // search has to load by itself.
  const search = () => (keyword === asked ? found.load() : setAsked(keyword))
  // Chosen people whom the current result lacks are put in front of it. With A and B chosen and B
  // and C found, the list reads A, B, C, and B appears once.
  const elsewhere = chosen.filter(one => !found.rows.some(({ id }) => sameId(id, one.id)))
  return (
    <>
      <SearchBar placeholder="科目名称关键字" value={keyword} onChangeText={setKeyword} onSearch={search}>
        {!inPanel && <TextButton title="取消" onPress={() => setKeyword('')} />}
      </SearchBar>
      <LongList items={[...elsewhere, ...found.rows]} textOf={one => `${one.employeeName} ${levelOf(one)}`}>
        {trainees => <TraineeChecks trainees={trainees} chosen={chosen} onChange={onChange} />}
      </LongList>
      <Missing {...found} empty="暂无数据" />
    </>
  )
}

const row = { paddingHorizontal: sizes.edge, backgroundColor: colors.card }
