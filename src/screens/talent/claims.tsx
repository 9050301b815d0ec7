import { useRef, useState, type ReactNode } from 'react'
import { saveOnce } from '../../components/saving/bookings'
import { failureText, InfoRow, Page, readMe, SaveButton, Section, TextRow, useFields } from '../../components/kit'
import { PictureStrip } from '../../components/PictureStrip'
import type { Draft, Id } from '../../records/fields'
import type { EmployeeRecord } from '../../records/people'
import type { EmployeeCompetency } from '../../records/talent'
import { succeeded } from '../../services/api'
import type { RefreshEvent } from '../../services/events'
import type { ScreenProps } from '../../services/navigation'
import { putCompetencyEvidence, putEmployeeCompetency } from '../../services/operations/talent'
import { showToast } from '../../services/toast'
import { SubjectRows } from './subject'

interface ClaimFormProps {
  /** What is claimed, given the record of who claims it. */
  claim: (me: EmployeeRecord) => Draft<EmployeeCompetency>
  refreshes?: RefreshEvent
  children: ReactNode
}

/** Claims a competency with the photos that prove it, which are stored first. */
function ClaimForm({ claim, refreshes, children }: ClaimFormProps) {
  const [pictures, setPictures] = useState<string[]>([])
  const evidence = useRef<{ applicationDoc?: string; id?: Id }>({})
  const save = async () => {
    const me = await readMe()
    if (!me) return '保存失败，请检查网络！'
    const competency = { ...claim(me), preAppraiser: me.realName }
    const { employeeId } = competency
    const applicationDoc = JSON.stringify(pictures)
    if (evidence.current.applicationDoc !== applicationDoc) {
      const answer = await putCompetencyEvidence({ applicationDoc, employeeId })
      if (!succeeded(answer)) return failureText(answer, '保存失败，请检查网络！')
      evidence.current = { applicationDoc, id: answer.savedId }
    }
    showToast('证明材料上传成功，正在发送预评结果')
    return saveOnce(putEmployeeCompetency, { ...competency, evidenceId: evidence.current.id })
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
