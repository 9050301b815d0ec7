/*
 * Lists employee files and edits one of them. The list can be narrowed by department name, by
 * employee name and by an organisation, which is first searched for and then picked by id. A
 * tapped row becomes the starting values of the edit form. That file names its organisation and
 * its superior only by id, so the edit screen looks both names up and keeps newly picked names
 * beside the form, while the form holds the ids that are saved.
 */
import { Fragment, useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { IconButton } from '../../components/IconButton'
import {
  called,
  Cell,
  ChoiceRow,
  DateRow,
  DeleteButton,
  keywordHint,
  LoadedChoices,
  named,
  MobileRow,
  Page,
  PagedList,
  PersonRow,
  PickRow,
  RadioRow,
  RecordCard,
  Row,
  SaveButton,
  SearchBar,
  SearchRow,
  SwitchRow,
  TextRow,
  useFilter,
  useForm,
  useRows,
} from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { useOwnList } from '../../models'
import { choicesOf, type Id } from '../../records/fields'
import { genders, inUse, type OrgUnit } from '../../records/people'
import { noonOf } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { deleteEmployee, putEmployee, queryOrg } from '../../services/operations/people'
import { selectPositionCompetency } from '../../services/operations/talent'

export function EmployeeMgn() {
  const filter = useFilter('employee')
  // Owned by the screen and passed down, as the filter rows alone would lose the search result
  // when they are closed.
  const found = useOwnList('org')
  return (
    <PagedList
      of="employee"
      rowHeight={80}
      headHeight={80}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshEmployee"
      filter={filter}
      filterRows={
        <>
          <TextRow label="部门名称： " placeholder={keywordHint} {...filter.text('DEPARTMENT_NAME$like')} />
          <TextRow label="员工姓名： " placeholder={keywordHint} {...filter.text('REAL_NAME$like')} />
          <UnitFilter found={found} value={filter.values.ORG_ID$eq} onChange={id => filter.set({ ORG_ID$eq: id })} />
        </>
      }
    >
      {employee => (
        <RecordCard onPress={() => navigate('EditEmployee', employee)}>
          <Cell label="真实姓名">{employee.realName}</Cell>
          <Cell label="所属部门">{employee.departmentName}</Cell>
          <Cell label="岗位职称">{employee.positionTitle}</Cell>
          <Cell label="岗位级别">{employee.positionLevel}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

interface UnitFilterProps {
  /** Stays while the filter is closed. */
  found: ReturnType<typeof useOwnList<'org'>>
  /**
   * The id of the organisation, not its name; the name is looked up from it.
   */
  value: Id | null | undefined
  /**
   * Null takes the organisation out of the filter, which is what the cross beside the chosen name
   * does.
   */
  onChange: (unit: Id | null) => void
}

/** An organisation to narrow the list by, found by its name. */
function UnitFilter({ found: { rows, fetch, ...from }, value, onChange }: UnitFilterProps) {
  const [keyword, setKeyword] = useState('')
  // Runs when the search bar asks for it, not on each keystroke; typing only changes the keyword.
  const search = () => fetch({ ORG_NAME$like: keyword })
  // Asked for by id instead of being picked out of the found rows, so the chosen name still shows
  // after another search whose result does not contain it.
  const chosen = useRows('org', { ID$eq: value })
  return (
    <>
      <Row label="直属组织： ">
        {chosen.rows.map(({ id, orgName }) => (
          <Fragment key={id}>
            <Text style={styles.chosen}>{orgName}</Text>
            <IconButton icon="cross" label={`取消${orgName}`} onPress={() => onChange(null)} />
          </Fragment>
        ))}
      </Row>
      <SearchBar placeholder="输入组织名称关键字检索" value={keyword} onChangeText={setKeyword} onSearch={search} />
      <View style={styles.choices}>
        <LoadedChoices
          from={from}
          choices={rows.map(({ id, orgName }) => ({ label: orgName ?? '', value: id! }))}
          value={value}
          onChange={onChange}
          empty="暂无组织信息"
        />
      </View>
    </>
  )
}

export function EditEmployee({ params: file }: ScreenProps<'EditEmployee'>) {
  // The casts widen the fields that are read or set by hand below; a bare null would give them a
  // type that accepts nothing else. The remaining fields are only bound through form.text and
  // form.flag.
  const form = useForm(
    putEmployee,
    {
      id: null,
      orgId: null as Id | null,
      realName: null,
      managerId: null as Id | null,
      departmentId: null as Id | null,
      departmentName: null as string | null,
      gender: null as number | null,
      birthday: null as number | string | null,
      mobile: null,
      positionCat: null as string | null,
      positionTitle: null as string | null,
      positionLevel: null,
      isKaizenJudgerMajor: null,
      isDirectLabor: null,
    },
    file,
  )
  // The loose comparison with null catches undefined too, while a stored 0 or 1 is left alone.
  // Spreading false adds no key, so a file with isKaizenJudgerMajor null and isDirectLabor 1
  // yields just { isKaizenJudgerMajor: 0 }. The result goes into the save as an addition to what
  // the user changed.
  const { values, set } = form
  // the teams of an office offer those who are known to be no direct workers
  const decided = {
    ...(values.isKaizenJudgerMajor == null && { isKaizenJudgerMajor: 0 }),
    ...(values.isDirectLabor == null && { isDirectLabor: 0 }),
  }
  // Taken once when the screen opens, so the latest birthday allowed is the same Date object on
  // each render.
  const [today] = useState(() => new Date())
  // Undefined until somebody picks an organisation. Until then the name looked up for the stored
  // id is shown, and afterwards the picked one.
  const [unit, setUnit] = useState<string | null>()
  const [superior, setSuperior] = useState<string | null>()
  // Uses the id in the file, not the one in the form, so picking another organisation starts no
  // second lookup; the picked row has already brought its name.
  const units = useRows('org', { ID$eq: file.orgId })
  // A superior is referred to by user id, not by the id of the employee file, so the lookup must
  // go through USER_ID.
  const superiors = useRows('employee', { USER_ID$eq: file.managerId })
  const departments = useRows('department')
  // The department needs no lookup by id, because the file carries its name and a pick sets id and
  // name together. Job categories and titles are the distinct values found among the position
  // competencies, and the titles are asked for by the category now in the form. A picked birthday
  // goes through noonOf before it is stored.
  return (
    <Page
      buttons={
        <>
          <DeleteButton
            title="删除档案"
            // a new file lacks these until somebody has placed its owner
            record={{ departmentId: null, positionTitle: null, ...file }}
            remove={deleteEmployee}
            question={{ title: '提醒', message: '您将删除该员工档案，删除后不可恢复' }}
            refreshes="refreshEmployee"
            failure="删除失败，请重新尝试"
          />
          <SaveButton save={() => form.save(decided)} success="保存成功！" refreshes="refreshEmployee" />
        </>
      }
    >
      <TextRow label="真实姓名" {...form.text('realName')} />
      <RadioRow label="性别" choices={choicesOf(genders)} {...form.choice('gender')} />
      <MobileRow label="电话号码" {...form.text('mobile')} />
      <DateRow
        label="出生日期"
        value={values.birthday}
        latest={today}
        onChange={day => set({ birthday: noonOf(day) })}
      />
      <SearchRow
        label="直属组织"
        chosen={unit ?? units.rows[0]?.orgName}
        placeholder="组织名称关键字"
        search={name => queryOrg({ ORG_NAME$like: name })}
        choices={rows => called(inUse(rows), ({ orgName }) => orgName)}
        onChange={({ id, orgName }) => {
          // Only the id enters the form and can be saved; the name set next serves the display
          // alone.
          set({ orgId: id })
          setUnit(orgName)
        }}
      />
      <PickRow
        label="所属部门"
        title="所属部门： "
        chosen={values.departmentName}
        from={departments}
        choices={called(departments.rows, row => row.orgName)}
        onChange={({ id, orgName }: OrgUnit) => set({ departmentId: id, departmentName: orgName })}
        empty="暂无部门信息"
        closes
      />
      <PersonRow
        label="直属领导"
        chosen={superior ?? superiors.rows[0]?.realName}
        placeholder="名称关键字"
        onChange={({ userId, realName }) => {
          // Must be the userId of the picked person, to match the USER_ID lookup that finds the
          // superior's name when the file is opened again.
          set({ managerId: userId })
          setSuperior(realName)
        }}
      />
      <ChoiceRow
        label="岗位类别"
        title="职位类别： "
        of={selectPositionCompetency}
        query={{ POSITION_CAT$isNotNUll: 'true', sql$select: ['DISTINCT POSITION_CAT as positionCat'] }}
        choices={named('positionCat')}
        {...form.choice('positionCat')}
        empty="暂无数据"
        closes
      />
      <ChoiceRow
        label="岗位职称"
        title="岗位职称： "
        of={selectPositionCompetency}
        query={{
          sql$select: ['DISTINCT POSITION_TITLE AS positionTitle'],
          POSITION_TITLE$isNotNUll: 'true',
          POSITION_CAT$eq: values.positionCat,
        }}
        choices={named('positionTitle')}
        {...form.choice('positionTitle')}
        empty="暂无数据"
        closes
      />
      <TextRow label="岗位级别" numeric {...form.text('positionLevel')} />
      <SwitchRow label="是否改善主裁" {...form.flag('isKaizenJudgerMajor')} />
      <SwitchRow label="是否直接员工" {...form.flag('isDirectLabor')} />
    </Page>
  )
}

const styles = StyleSheet.create({
  chosen: { flexShrink: 1, fontSize: sizes.text, color: colors.text },
  choices: { paddingHorizontal: sizes.edge, paddingVertical: 8 },
})
