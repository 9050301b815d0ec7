/*
 * Keeps what positions require: a filtered list, a read-only view of one requirement and a form
 * for adding as well as editing. A record travels from list to view to form as params, without
 * being read again on the way. Whether the form adds or edits depends on those params alone: the
 * add button opens it with none, the edit button with the record on screen. Saving names
 * refreshPc, the event the list reloads on.
 */
import {
  Cell,
  InfoRow,
  keywordHint,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  TextRow,
  useAddButton,
  useEditButton,
  useFilter,
  useForm,
} from '../../components/kit'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putPositionCompetency } from '../../services/operations/talent'

/** What each position of the plant asks of whoever holds it, subject by subject. */
export function PositionCompetency() {
  // A position category has to be typed in full, as it is compared with $eq; titles and competency
  // categories are compared with $like.
  const filter = useFilter('positionCompetency')
  useAddButton(() => navigate('PutPc'))
  return (
    <PagedList
      of="positionCompetency"
      rowHeight={100}
      query={{ POSITION_LEVEL$orderBy: 'DESC', POSITION_CAT$orderBy: 'DESC' }}
      reloadOn="refreshPc"
      filter={filter}
      filterRows={
        <>
          <TextRow label="岗位类别： " {...filter.text('POSITION_CAT$eq')} />
          <TextRow label="岗位职称： " placeholder={keywordHint} {...filter.text('POSITION_TITLE$like')} />
          <TextRow label="岗位级别： " placeholder={keywordHint} numeric {...filter.text('POSITION_LEVEL$eq')} />
          <TextRow label="能力类别： " placeholder={keywordHint} {...filter.text('COMPETENCY_CAT$like')} />
        </>
      }
    >
      {requirement => (
        <RecordCard onPress={() => navigate('PcDetail', requirement)}>
          <Cell label="岗位类别">{requirement.positionCat}</Cell>
          <Cell label="岗位职称">{requirement.positionTitle}</Cell>
          <Cell label="岗位级别">{requirement.positionLevel}</Cell>
          <Cell label="考查科目">{requirement.subject}</Cell>
          <Cell label="能力类别">{requirement.competencyCat}</Cell>
          <Cell label="科目要求">{requirement.subjectLevel}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

/**
 * One record covers one subject, so a position that asks for three subjects has three records,
 * each viewed and edited by itself.
 */
export function PcDetail({ params: requirement }: ScreenProps<'PcDetail'>) {
  useEditButton(() => navigate('PutPc', requirement))
  return (
    <Page>
      <InfoRow label="岗位类别">{requirement.positionCat}</InfoRow>
      <InfoRow label="岗位名称">{requirement.positionTitle}</InfoRow>
      <InfoRow label="岗位级别">{requirement.positionLevel}</InfoRow>
      <InfoRow label="能力类别">{requirement.competencyCat}</InfoRow>
      <InfoRow label="识别科目">{requirement.subject}</InfoRow>
      <InfoRow label="科目等级">{requirement.subjectLevel}</InfoRow>
      <InfoRow label="等级描述">{requirement.levelInstruction}</InfoRow>
    </Page>
  )
}

/**
 * The fields of the form. id is among them although no row edits it: it is null for a new
 * requirement and comes from params for an existing one, which is how a save can tell which record
 * it concerns.
 */
const blank = {
  id: null,
  positionCat: null,
  positionTitle: null,
  positionLevel: null,
  competencyCat: null,
  subject: null,
  subjectLevel: null,
  levelInstruction: null,
}

export function PutPc({ params }: ScreenProps<'PutPc'>) {
  const form = useForm(putPositionCompetency, blank, params)
  // The way out is named instead of going one step back: when editing, one step back is PcDetail,
  // whose params still hold the values from before the save.
  return (
    <Page buttons={<SaveButton save={form.save} refreshes="refreshPc" leave={() => navigate('PositionCompetency')} />}>
      <TextRow label="岗位类别" {...form.text('positionCat')} />
      <TextRow label="岗位名称" {...form.text('positionTitle')} />
      <TextRow label="岗位职级" numeric {...form.text('positionLevel')} />
      <TextRow label="能力类别" {...form.text('competencyCat')} />
      <TextRow label="考察科目" {...form.text('subject')} />
      <TextRow label="科目要求" numeric {...form.text('subjectLevel')} />
      <TextRow label="级别描述" multiline {...form.text('levelInstruction')} />
    </Page>
  )
}
