/*
 * Two screens claim a competency through ClaimForm, which gathers the photos and saves, while each
 * screen supplies the record through `claim` and its own rows as children. Saving is one act of
 * two steps: the evidence goes first, because the claim refers to it by savedBy(0). The
 * self-assessment takes the person from the signed-in record and the rest from its inputs, whereas
 * the pre-assessment copies a demand and keeps its id, by which a later verdict finds that demand.
 */
import { useState, type ReactNode } from 'react'
import {
  act,
  InfoRow,
  Page,
  readMe,
  SaveButton,
  savedBy,
  Section,
  step,
  TextRow,
  useFields,
} from '../../components/kit'
import { PictureStrip } from '../../components/PictureStrip'
import type { Draft } from '../../records/fields'
import type { EmployeeRecord } from '../../records/people'
import type { EmployeeCompetency } from '../../records/talent'
import type { RefreshEvent } from '../../services/events'
import type { ScreenProps } from '../../services/navigation'
import { putCompetencyEvidence, putEmployeeCompetency } from '../../services/operations/talent'
import { SubjectRows } from './subject'

interface ClaimFormProps {
  /** What is claimed, given the record of who claims it. */
  claim: (me: EmployeeRecord) => Draft<EmployeeCompetency>
  /**
   * The pre-assessment leaves this out, so its save button names no event.
   */
  refreshes?: RefreshEvent
  children: ReactNode
}

/** Claims a competency with the photos that prove it. */
function ClaimForm({ claim, refreshes, children }: ClaimFormProps) {
  const [pictures, setPictures] = useState<string[]>([])
  const save = async () => {
    // Read when the button is pressed; without the record there is neither a claimant nor a
    // preAppraiser, so nothing is written.
    const me = await readMe()
    if (!me) return undefined
    // preAppraiser is whoever saves, even when the claim is for somebody else. The 0 is the place
    // of the evidence in the array below, so that step has to stay first.
    const competency = { ...claim(me), preAppraiser: me.realName, evidenceId: savedBy(0) }
    const { employeeId, employeeName, subject } = competency
    const evidence = step(putCompetencyEvidence, { applicationDoc: JSON.stringify(pictures), employeeId })
    return act(`${employeeName} ${subject ?? ''} 能力评估`, [
      evidence && { ...evidence, said: '证明材料上传成功，正在发送预评结果' },
      step(putEmployeeCompetency, competency),
    ])
  }
  return (
    <Page
      buttons={
        <SaveButton
          title="提交"
          save={save}
          success="预评结果发送成功！"
          failure="发送失败，请检查网络！"
          refreshes={refreshes}
        />
      }
    >
      {children}
      <Section title="上传证明材料">
        <PictureStrip pictures={pictures} onChange={setPictures} folder="CompetencyEvidence" />
      </Section>
    </Page>
  )
}

export function CompetencySelfAssessment() {
  // The casts widen the fields: from a bare null TypeScript would infer the type null, and a
  // string could not be set later.
  const form = useFields({
    competencyCat: null as string | null,
    subject: null as string | null,
    competencyLevel: null as string | null,
  })
  const { values } = form
  return (
    <ClaimForm
      claim={({ userId, realName }) => ({ ...values, status: 1, employeeId: userId, employeeName: realName })}
      refreshes="refreshEmployeeCompetency"
    >
      <SubjectRows
        category={values.competencyCat}
        subject={values.subject}
        onChange={(competencyCat, subject) => form.set({ competencyCat, subject })}
      />
      <TextRow label="目标" numeric unit="级" {...form.text('competencyLevel')} />
    </ClaimForm>
  )
}

/** A lecturer's, for somebody whom he trained. */
export function CompetencyPreAssessment({ params: demand }: ScreenProps<'CompetencyPreAssessment'>) {
  // The demand and the claim name things differently: demandSubject becomes subject and
  // demandLevel becomes competencyLevel. The signed-in person enters this claim just as
  // preAppraiser.
  const { employeeId, employeeName, competencyCat, demandSubject, demandLevel } = demand
  return (
    <ClaimForm
      claim={() => ({
        status: 2,
        competencyDemandId: demand.id,
        employeeId,
        employeeName,
        competencyCat,
        subject: demandSubject,
        competencyLevel: demandLevel,
      })}
    >
      <InfoRow label="部门">{demand.department}</InfoRow>
      <InfoRow label="姓名">{employeeName}</InfoRow>
      <InfoRow label="类别">{competencyCat}</InfoRow>
      <InfoRow label="科目">{demandSubject}</InfoRow>
      <InfoRow label="目标" unit=" 级">
        {demandLevel}
      </InfoRow>
    </ClaimForm>
  )
}
