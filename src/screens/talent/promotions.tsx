/*
 * Lists applications for promotion, takes new ones from the signed-in person and shows one with
 * what is needed to decide on it. The detail screen sets the application beside three reads: the
 * applicant's file, the requirements of the target position and level, and his competencies at
 * status 3. Rejecting writes the application alone. Passing hands it to promote together with the
 * file on screen, and since promote also writes the employee, Verdict names refreshEmployee
 * besides the event of the list.
 */
import { StyleSheet, Text } from 'react-native'
import { CardText } from '../../components/cards/CardText'
import { PersonCard } from '../../components/cards/PersonCard'
import {
  ChoiceRow,
  DataTable,
  Heading,
  InfoRow,
  Missing,
  named,
  Page,
  PagedList,
  RadioRow,
  SaveButton,
  Section,
  TextRow,
  useAddButton,
  useForm,
  useFilter,
  useMe,
  useRows,
  type Loading,
} from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { choicesOf, labelOf, numberOf } from '../../records/fields'
import { promotionStatuses } from '../../records/talent'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putPromotionApplication, selectPositionCompetency } from '../../services/operations/talent'
import { promote } from './outcomes'
import { Verdict } from './Verdict'

/**
 * Colours by status, in the order of promotionStatuses: 0 is a new application, 1 an approved one
 * in green, 2 a rejected one in red.
 */
const tones = ['#eb2f96', colors.green, colors.red]

/**
 * A status without a label gets the text at index 2 and red, so the two fallbacks agree.
 */
export function PromotionMgn() {
  const filter = useFilter('promotionApplication')
  useAddButton(() => navigate('NewPromotionApplication'))
  return (
    <PagedList
      of="promotionApplication"
      rowHeight={100}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshPromotionApplication"
      filter={filter}
      filterRows={
        <>
          <TextRow label="申请人 ： " {...filter.text('EMPLOYEE_NAME$eq')} />
          <TextRow label="岗位类别： " {...filter.text('TARGET_POSITION_CAT$like')} />
          <TextRow label="目标等级： " numeric {...filter.text('TARGET_LEVEL$eq')} />
          <RadioRow label="当前状态： " choices={choicesOf(promotionStatuses)} {...filter.choice('STATUS$eq')} />
        </>
      }
    >
      {application => (
        <PersonCard
          name={application.employeeName}
          title={`岗位类别：${application.targetPositionCat ?? ''}`}
          mark={
            <Text style={[styles.status, { color: labelOf(tones, application.status, colors.red) }]}>
              {labelOf(promotionStatuses, application.status, promotionStatuses[2])}
            </Text>
          }
          since={application.gmtCreat}
          onPress={() => navigate('PromotionApplicationDetail', application)}
        >
          <CardText label="申请等级">{application.targetLevel} 级</CardText>
        </PersonCard>
      )}
    </PagedList>
  )
}

/** The signed-in person's own; one level up is what most people ask for. */
export function NewPromotionApplication() {
  const { me } = useMe()
  // null in the two target fields means that nothing was entered yet, and the suggestions below
  // apply. Status 0 is what the detail screen takes for open.
  const form = useForm(putPromotionApplication, {
    targetPositionCat: null as string | null,
    targetLevel: null,
    competencyBriefIntroduction: null,
    status: 0,
  })
  // Worked out on each render and not copied into the form, because `me` may arrive after the form
  // was made.
  const targetPositionCat = form.values.targetPositionCat ?? me?.positionCat
  // Somebody at level 3 is offered 4, and somebody without a level counts as 0 and is offered 1.
  // While `me` is missing the result is null, so no level is suggested for an unknown person.
  // Since ?? replaces just null and undefined, an entered 0 stands.
  const targetLevel = form.values.targetLevel ?? (me ? (numberOf(me.positionLevel) ?? 0) + 1 : null)
  // The targets are passed to save explicitly, as the form may still hold null for them. For the
  // same reason `value` follows the spread in the level row and overrides the form's own. Picking
  // another category sets the level to 1, while picking the current one again keeps it. The alias
  // positonCat has to be spelled alike in the select and in named.
  return (
    <Page
      buttons={
        <SaveButton
          save={() =>
            me && form.save({ employeeName: me.realName, employeeId: me.userId, targetPositionCat, targetLevel })
          }
          success="保存成功！"
          failure="保存失败，请检查网络！"
          refreshes="refreshPromotionApplication"
        />
      }
    >
      <InfoRow label="当前岗位类别">{me?.positionCat}</InfoRow>
      <InfoRow label="当前岗位级别">{me?.positionLevel}</InfoRow>
      <ChoiceRow
        closes
        label="申请岗位类别"
        of={selectPositionCompetency}
        query={{ sql$select: ['DISTINCT POSITION_CAT AS positonCat'] }}
        choices={named('positonCat')}
        value={targetPositionCat}
        onChange={next => next !== targetPositionCat && form.set({ targetPositionCat: next, targetLevel: 1 })}
        empty="暂无数据"
      />
      <TextRow label="申请目标等级" numeric {...form.text('targetLevel')} value={String(targetLevel ?? '')} />
      <TextRow
        label="胜任力自述"
        multiline
        maxLength={150}
        placeholder="请输入少于150字（认知、技能、绩效等）"
        {...form.text('competencyBriefIntroduction')}
      />
    </Page>
  )
}

export function PromotionApplicationDetail({ params: application }: ScreenProps<'PromotionApplicationDetail'>) {
  const { id, status, employeeId, targetPositionCat, targetLevel } = application
  // employeeId is matched with USER_ID, not with the id of the row. If the file is not there when
  // the pass button is pressed, promote gets undefined and compares with the file it reads itself.
  const file = useRows('employee', { USER_ID$eq: employeeId }).rows.at(0)
  const requirements = useRows('positionCompetency', {
    POSITION_CAT$eq: targetPositionCat,
    POSITION_LEVEL$eq: targetLevel,
  })
  // 3 is the status that assess writes for a pass, so open and failed claims do not count as
  // evidence of ability.
  const competencies = useRows('employeeCompetency', { EMPLOYEE_ID$eq: employeeId, STATUS$eq: 3 })
  // As with demands, Number lets the text '0' count as open, and null as well.
  return (
    <Page
      buttons={
        <Verdict
          of={employeeId}
          isOpen={Number(status) === 0}
          reject={['驳回', () => putPromotionApplication({ id, status: 2 }, { status })]}
          pass={() => promote(application, file)}
          refreshes={['refreshPromotionApplication', 'refreshEmployee']}
        />
      }
    >
      <Heading>申请变动详情</Heading>
      <InfoRow label="姓名全称">{application.employeeName}</InfoRow>
      <InfoRow label="岗位变动">{`${file?.positionCat ?? ''} ––> ${targetPositionCat ?? ''}`}</InfoRow>
      <InfoRow label="等级变动">{`${file?.positionLevel ?? ''} ––> ${targetLevel ?? ''}`}</InfoRow>
      <InfoRow label="胜任理由">{application.competencyBriefIntroduction}</InfoRow>
      <Subjects
        title="变动基本条件"
        from={requirements}
        rows={requirements.rows.map(({ subjectLevel, ...rest }) => ({ ...rest, level: subjectLevel }))}
      />
      <Subjects
        title="申请人能力绩效"
        from={competencies}
        rows={competencies.rows.map(({ competencyLevel, ...rest }) => ({ ...rest, level: competencyLevel }))}
      />
    </Page>
  )
}

interface SubjectsProps {
  title: string
  from: Loading
  /**
   * Requirements call it subjectLevel and competencies competencyLevel; the callers rename both to
   * level so that one table fits either.
   */
  rows: readonly { competencyCat?: string | null; subject?: string | null; level?: number | null }[]
}

/**
 * Without rows the table is left out, column titles included. Missing is rendered in either case,
 * and its `rows` come after the spread so that they replace any in `from`.
 */
const Subjects = ({ title, from, rows }: SubjectsProps) => (
  <Section title={title}>
    {rows.length > 0 && (
      <DataTable
        rows={rows}
        columns={[
          ['能力类别', row => row.competencyCat],
          ['科目', row => row.subject, 2],
          ['等级', row => row.level],
        ]}
      />
    )}
    <Missing {...from} rows={rows} empty="暂无" />
  </Section>
)

/**
 * The colour is missing here because it depends on the status and is added for each card.
 */
const styles = StyleSheet.create({ status: { fontSize: sizes.text, lineHeight: 22 } })
