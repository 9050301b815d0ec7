/*
 * Builds and sends a report of one defect for the plan passed in. The chosen category decides
 * where the material data comes from: category 1 lets the user pick a part from the bill of
 * materials for this station, and the others use the plan's own product. Both ways fill the same
 * defect state, from which save puts the report together.
 */
import { useState } from 'react'
import {
  act,
  Choices,
  InfoRow,
  LoadedChoices,
  named,
  Page,
  readMe,
  SaveButton,
  Section,
  step,
  useMe,
  useRows,
} from '../../components/kit'
import { RadioGroup } from '../../components/RadioGroup'
import { useSlice } from '../../models'
import { choicesOf, type Id } from '../../records/fields'
import { defectSources } from '../../records/quality'
import type { ScreenProps } from '../../services/navigation'
import { putLdr } from '../../services/operations/quality'

/**
 * The casts widen the types beyond null, so that state starting from this object can later hold
 * real values. It is shared, so it is replaced or spread and not changed in place.
 */
const nothing = {
  materialName: null as string | null | undefined,
  materialNb: null as string | null | undefined,
  lfSiteSn: null as number | null | undefined,
  bomCost: null as number | null | undefined,
}

/** Reports one defective piece from the station where it was found. */
export function NewDefect({ params: plan }: ScreenProps<'NewDefect'>) {
  // Line and station come from the scanned workplace, not from the plan.
  const { lineId, opStation } = useSlice('workScan')
  const { me } = useMe()
  const [defectCat, setDefectCat] = useState<number>()
  const [defect, setDefect] = useState(nothing)
  const [partId, setPartId] = useState<Id | null>()
  const [defectType, setDefectType] = useState<string>()
  const parts = useRows('pbom', { LINE_ID$eq: lineId, PARENT_NB$eq: plan.materialNb, OP_NAME$eq: opStation })

  // Another category drops the part picked before, while tapping the current one again keeps it.
  // Category 1 starts empty until a part is picked; the others take the plan's number and its name
  // with "半成品" added, so "A" becomes "A半成品".
  const choose = (source: number) => {
    if (source === defectCat) return
    setDefectCat(source)
    setPartId(undefined)
    const { materialName, materialNb } = plan
    setDefect(source === 1 ? nothing : { ...nothing, materialName: `${materialName ?? ''}半成品`, materialNb })
  }
  // Copies the part's data into the defect under the names that the report uses. An id that is not
  // among the loaded rows leaves the four values undefined, and save turns them into null.
  const choosePart = (id: Id | null | undefined) => {
    setPartId(id)
    const part = parts.rows.find(row => row.id === id)
    const { childName: materialName, childNb: materialNb, lfSiteSn, childBomCost: bomCost } = part ?? {}
    setDefect({ materialName, materialNb, lfSiteSn, bomCost })
  }

  // The profile may not have arrived yet, so it is read once more before giving up. Without a
  // reporter's name nothing is sent.
  const save = async () => {
    const reporter = (me ?? (await readMe()))?.realName
    if (!reporter) return undefined
    const report = {
      mpsId: plan.id,
      reporter,
      lineId,
      lineName: plan.lineName,
      stationName: opStation,
      materialName: defect.materialName ?? null,
      materialNb: defect.materialNb ?? null,
      defectCat: defectCat ?? null,
      defectAmount: 1,
      defectType: defectType ?? null,
      isFg: plan.isFg ?? null,
      invId: plan.invId ?? null,
      lfSiteSn: defect.lfSiteSn ?? null,
      bomCost: defect.bomCost ?? null,
    }
    // Missing pieces are dropped from the action's name, which avoids double spaces: without a
    // material it is just "缺陷" and the type.
    return act(['缺陷', defect.materialName, defectType].filter(Boolean).join(' '), [step(putLdr, report)])
  }

  return (
    <Page buttons={<SaveButton save={save} failure="发送失败，请重新尝试！" />}>
      <Section title="按缺类别">
        <RadioGroup choices={choicesOf(defectSources)} value={defectCat} onChange={choose} />
      </Section>
      {defectCat === 1 && (
        <Section title="请选择缺陷物料">
          <LoadedChoices
            from={parts}
            choices={parts.rows.map(({ id, childName }) => ({ label: childName ?? '', value: id }))}
            value={partId}
            onChange={choosePart}
            empty="未查到bom数据"
          />
        </Section>
      )}
      <Section title="请选择缺陷类别">
        <Choices
          of="inspectType"
          choices={named('insType')}
          value={defectType}
          onChange={setDefectType}
          empty="未查到缺陷类别数据"
        />
      </Section>
      <InfoRow label="缺陷数量： ">1</InfoRow>
    </Page>
  )
}
