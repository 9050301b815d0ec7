/*
 * Shows what people claim to master and lets somebody else decide on a claim after looking at its
 * photos. A pressed card hands its whole record to CompetencyEvidence as params, so that screen
 * fetches just the evidence row and works with the status the list had loaded. Both verdicts go
 * through assess with the same record and differ in the boolean. Verdict is given
 * refreshEmployeeCompetency, the event the list reloads on, and the event for demands, because
 * assess can write one of those too.
 */
import { useState } from 'react'
import { Image, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native'
import { CardText } from '../../components/cards/CardText'
import { PersonCard } from '../../components/cards/PersonCard'
import { Missing, Page, PagedList, RadioRow, TextRow, useAddButton, useFilter, useRows } from '../../components/kit'
import type { Choice } from '../../components/RadioGroup'
import { PictureViewer } from '../../components/PictureViewer'
import { colors, sizes } from '../../components/theme'
import { choicesOf, labelOf, type Id } from '../../records/fields'
import { competencyStatuses, openCompetencyStatuses } from '../../records/talent'
import { navigate, type ScreenProps } from '../../services/navigation'
import { queryCompetencyEvidence } from '../../services/operations/talent'
import { pictureUri, readPictures } from '../../services/pictures'
import { assess } from './outcomes'
import { Verdict } from './Verdict'

/**
 * The last choice has the value undefined, which takes the status out of the filter, so the type
 * has to admit undefined besides the ids.
 */
const states: Choice<Id | undefined>[] = [...choicesOf(openCompetencyStatuses), { label: '所有', value: undefined }]

/** What people claim to be able to do, and whether they proved it. */
export function CompetencyAssessment() {
  // One object serves both sides: each row writes under a key made of column and operator, such as
  // SUBJECT$like, and the list receives the same filter.
  const filter = useFilter('employeeCompetency')
  useAddButton(() => navigate('CompetencySelfAssessment'))
  return (
    <PagedList
      of="employeeCompetency"
      rowHeight={100}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshEmployeeCompetency"
      filter={filter}
      filterRows={
        <>
          <TextRow label="申请人 ： " {...filter.text('EMPLOYEE_NAME$eq')} />
          <TextRow label="科目名称： " {...filter.text('SUBJECT$like')} />
          <TextRow label="目标等级： " numeric {...filter.text('COMPETENCY_LEVEL$eq')} />
          <RadioRow
            label="当前状态： "
            choices={states}
            value={filter.values.STATUS$eq}
            onChange={status => filter.set({ STATUS$eq: status })}
          />
        </>
      }
    >
      {competency => (
        <PersonCard
          name={competency.employeeName}
          title={competency.subject}
          since={competency.gmtCreat}
          onPress={() => navigate('CompetencyEvidence', competency)}
        >
          <CardText label="申请等级">{competency.competencyLevel} 级</CardText>
          <CardText label="申请状态">{labelOf(competencyStatuses, competency.status, competencyStatuses[3])}</CardText>
          <CardText label="提交人">{competency.preAppraiser}</CardText>
        </PersonCard>
      )}
    </PagedList>
  )
}

export function CompetencyEvidence({ params: competency }: ScreenProps<'CompetencyEvidence'>) {
  const evidence = useRows(queryCompetencyEvidence, { ID$eq: competency.evidenceId })
  // Without a row, at(0) is undefined and readPictures gets undefined. Otherwise applicationDoc
  // holds the photos as JSON text, the way ClaimForm writes them.
  const pictures = readPictures(evidence.rows.at(0)?.applicationDoc)
  // Index of the photo in the viewer, undefined while it is closed. Test it against undefined and
  // not for truth, since 0 is the first photo.
  const [open, setOpen] = useState<number>()
  const window = useWindowDimensions()
  // A window 360 wide and 800 high gives 340 by 700, provided sizes.column is at least 360; a
  // wider window stops at sizes.column less 20.
  const size = { width: Math.min(window.width, sizes.column) - 20, height: window.height - 100 }
  // labelOf gets no fallback here, unlike in the list: with one, any status would have a label and
  // count as open. Photos serve as their own React keys, so they have to differ within a claim.
  return (
    <Page
      buttons={
        <Verdict
          of={competency.employeeId}
          isOpen={!!labelOf(openCompetencyStatuses, competency.status)}
          reject={['不通过', () => assess(competency, false)]}
          pass={() => assess(competency, true)}
          refreshes={['refreshEmployeeCompetency', 'refreshCompetencyDemand']}
        />
      }
    >
      <Missing {...evidence} rows={pictures} empty="暂无" />
      <View style={styles.pictures}>
        {pictures.map((picture, index) => (
          <Pressable key={picture} role="button" aria-label={`查看图片${index + 1}`} onPress={() => setOpen(index)}>
            <Image source={{ uri: pictureUri(picture) }} resizeMode="contain" style={[styles.picture, size]} />
          </Pressable>
        ))}
      </View>
      <PictureViewer pictures={pictures} at={open} onClose={() => setOpen(undefined)} />
    </Page>
  )
}

/**
 * The size of a picture depends on the window and is therefore added in the component.
 */
const styles = StyleSheet.create({
  pictures: { alignItems: 'center', gap: sizes.gap, paddingTop: 10 },
  picture: { backgroundColor: colors.card },
})
