/*
 * Lends tools, hands them on and takes them back. Two records have to agree: the loan, whose
 * `isBorrow` is 1 while held, 0 once returned and 3 once handed on, and the tool's place, whose
 * `locaStatus` is 2 when lent and 1 when back. Lending runs from a scan in `TJMgn` to
 * `BorrowConfirm`; a handover takes the same path, but scans the code that `TJReturn` shows for a
 * loan. The loan is written first, and the place follows only if the loans still bear it out.
 * `refreshTj` then brings the lists up to date.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ActionBand } from '../../components/ActionBand'
import { Button } from '../../components/Button'
import {
  act,
  Cell,
  Choices,
  Missing,
  named,
  onlyIf,
  Page,
  PagedList,
  RadioRow,
  RecordCard,
  SaveButton,
  savedBy,
  Section,
  step,
  still,
  TextRow,
  useFilter,
  useRows,
  useSubmit,
  WholeList,
} from '../../components/kit'
import { Overlay } from '../../components/Overlay'
import { QrCode } from '../../components/QrCode'
import { scan, scanCode } from '../../components/scan'
import { colors, sizes } from '../../components/theme'
import { readRows, useSlice } from '../../models'
import { isCode, readAnyCode } from '../../records/codes'
import { choicesOf, labelOf, sameId } from '../../records/fields'
import { toolConditions, toolPlaces, toolState, type ToolMovement } from '../../records/warehouse'
import { formatDate } from '../../services/dates'
import { refresh } from '../../services/events'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putTjFlow, updateTjInventory } from '../../services/operations/warehouse'

/**
 * A string returned by `readTool` is the message of a refused code, an object is a tool.
 */
const unreadable = '扫描失败，请将手机对准二维码重新尝试'

/** The code on a tool's shelf or, with the `id` of a loan, the one by which its holder hands it on. */
const readTool = (text: string) => {
  // Two kinds of code arrive here: the label of a shelf, known by `isCode`, and a loan turned into
  // JSON by `TJReturn`, known by its `isBorrow`.
  const code = readAnyCode(text) as ToolMovement & { qrcodeType?: unknown }
  const isTool = code && (code.isBorrow !== undefined || isCode('tool', code))
  // A loan code with `materialNb` 'T7' and `id` 12 gives both, and the 12 makes `BorrowConfirm` a
  // handover. A null id becomes undefined and means plain lending. A code without a material
  // number is refused even if its kind is right.
  return isTool && code.materialNb ? { materialNb: code.materialNb, id: code.id ?? undefined } : unreadable
}

/** Whoever looks for the first state also means its old code. */
const statesOf = (labels: typeof toolPlaces) =>
  choicesOf(labels).map(({ label, value }) => ({ label, value: value === 1 ? '0,1' : String(value) }))

/** Jigs and fixtures, each at a place of its own. */
export function TJMgn() {
  // The two state filters ask with `$in`, because `statesOf` turns the first state into '0,1'.
  const filter = useFilter('tjInventory')
  // Writes nothing yet; the loan is booked only on the next screen. A cancelled scan stays here.
  const lend = async () => {
    const tool = await scan({ read: readTool })
    if (tool) navigate('BorrowConfirm', tool)
  }
  return (
    <>
      <ActionBand
        actions={[
          { glyph: 'scan', label: '借出', onPress: lend },
          { glyph: 'back', label: '待还', onPress: () => navigate('TJReturn') },
        ]}
      />
      <PagedList
        of="tjInventory"
        rowHeight={120}
        reloadOn="refreshTj"
        filter={filter}
        filterRows={
          <>
            <TextRow label="工装名称：" placeholder="请输入关键字" {...filter.text('MATERIAL_NAME$like')} />
            <TextRow label="工装编号：" {...filter.text('MATERIAL_NB$eq')} />
            <TextRow label="库位编号：" {...filter.text('LOCATION_NB$eq')} />
            <RadioRow label="存储状态：" choices={statesOf(toolPlaces)} {...filter.choice('LOCA_STATUS$in')} />
            <RadioRow label="功能状态：" choices={statesOf(toolConditions)} {...filter.choice('FUNC_STATUS$in')} />
          </>
        }
      >
        {tool => (
          <RecordCard onPress={() => navigate('TJFlow', tool)}>
            <Cell label="库位编号">{tool.locationNb}</Cell>
            <Cell label="工装编号">{tool.materialNb}</Cell>
            <Cell label="工装名称">{tool.materialName}</Cell>
            <Cell label="存储状态">{labelOf(toolPlaces, toolState(tool.locaStatus), '外送')}</Cell>
            <Cell label="功能状态">{labelOf(toolConditions, toolState(tool.funcStatus), '维修中')}</Cell>
          </RecordCard>
        )}
      </PagedList>
    </>
  )
}

/** Takes a tool from its shelf, or from the colleague whose loan was scanned. */
export function BorrowConfirm({ params: { materialNb, id } }: ScreenProps<'BorrowConfirm'>) {
  // The production line that the tool is for. It goes into the loan, and saving is disabled until
  // one is chosen.
  const [orgName, setOrgName] = useState<string>()
  const { userId } = useSlice('login')
  const tools = useRows('tjInventory', { MATERIAL_NB$eq: materialNb })
  // Undefined until loaded or if the number is unknown. The button is disabled then, so `borrow`
  // may use the tool without a check.
  const [tool] = tools.rows

  const borrow = async () => {
    // Read at the moment of booking, so that a loan taken since the screen was opened is seen.
    // Neither read needs the other, hence both at once.
    const [people, mine] = await Promise.all([
      readRows('myInfo', { USER_ID$eq: userId }),
      readRows('tjFlow', { operatorId: userId, isBorrow: 1 }),
    ])
    // Stops before anything is written if a read brought no rows object. An empty list passes, as
    // it is the usual case for somebody without loans.
    if (!people || !mine) return undefined
    const loan = {
      materialName: tool.materialName,
      materialNb,
      orgName,
      operator: people[0]?.realName,
      operatorId: userId,
      isBorrow: 1,
    }
    // somebody who already has it needs no second loan
    const held = mine.find(other => sameId(other.materialNb, materialNb) && !sameId(other.id, id))
    // Names the loan that must be open before the place is marked as lent. `savedBy` takes the
    // position of the step that creates it: 1 in a handover, where closing the old loan comes
    // first, otherwise 0. An existing loan is named by its own id.
    const own = { id: held?.id ?? savedBy(id ? 1 : 0), isBorrow: 1 }
    // A handover closes the old loan with 3, opens one for the user and marks the place as lent.
    // If he already holds the tool through another loan, no new one is opened. Scanning his own
    // loan's code does not count as that, since `held` leaves out the scanned id, so the loan is
    // closed and a new one opened.
    return act(
      `${tool.materialName} ${id ? '移交' : '借出'}`,
      [
        ...(id ? [step(putTjFlow, { id, isBorrow: 3 })] : []),
        ...(held ? [] : [step(putTjFlow, loan)]),
        // held up till then, he may have given it back
        ...onlyIf(
          still('tjFlow', { ID$eq: own.id }, [own], 'isBorrow'),
          step(updateTjInventory, { materialNb, locaStatus: 2 }),
        ),
      ],
      // a code that was photographed hands on nothing that has been given back since
      id ? { isBorrow: 1 } : tools.unchanged('locaStatus'),
    )
  }
  return (
    <Page
      buttons={
        <SaveButton
          title="确认完成"
          isForm={false}
          disabled={!orgName || !tool}
          save={borrow}
          refreshes="refreshTj"
          failure="操作失败，请重新尝试"
        />
      }
    >
      <Missing {...tools} empty="未找到该工装" />
      <Section title="排产产线：">
        <Choices
          of="arrangeOrg"
          choices={rows => named('orgName')(rows.filter(row => row.orgName))}
          value={orgName}
          onChange={setOrgName}
          empty="暂无产线数据"
        />
      </Section>
    </Page>
  )
}

/** What the user has borrowed. */
export function TJReturn() {
  const { userId } = useSlice('login')
  const submit = useSubmit()
  // The loan whose code is being shown; it also keeps the overlay open.
  const [passing, setPassing] = useState<ToolMovement>()

  // Scans the shelf before booking, so that a loan ends only where the tool belongs.
  const giveBack = async (shown: ToolMovement) => {
    const { id, materialNb, materialName } = shown
    const wrong = '扫描到的库位二维码与要存的工装不一致，请将手机对准二维码重新尝试'
    const shelf = await scanCode('tool', {
      caption: '请扫描库位二维码，完成归还操作',
      wrong,
      // The scanned shelf must be that of this very tool; another tool's shelf brings the same
      // message as an unreadable code.
      refuse: code => (sameId(code.materialNb, materialNb) ? undefined : wrong),
    })
    if (!shelf) return
    // Only defined here and run by `submit`, which also takes care of the messages and of leaving.
    const book = async () => {
      // held up till then, somebody else may have taken it from the shelf again
      const isBack = still('tjFlow', { MATERIAL_NB$eq: materialNb, IS_BORROW$eq: 1 }, [])
      // Booked only while no open loan of this tool is found, whoever holds it. Otherwise a late
      // return would mark a tool as present that is already lent again.
      const store = step(updateTjInventory, { materialNb, locaStatus: 1 })
      // The last argument demands that the loan is still open, so one that was handed on
      // meanwhile, with 3, is not turned into a return with 0.
      return act(`${materialName} 归还`, [step(putTjFlow, { id, isBorrow: 0 }), ...onlyIf(isBack, store)], {
        isBorrow: 1,
      })
    }
    await submit(book, {
      refreshes: 'refreshTj',
      success: '归还成功',
      failure: '操作失败，请重新尝试',
      leave: () => navigate('TJMgn'),
    })
  }
  // The receiver books the handover under his own login, so this list learns of it only by loading
  // again. Closing the overlay is the time for that, whether or not the code was scanned.
  const endPassing = () => {
    setPassing(undefined)
    refresh('refreshTj')
  }
  // Only loans with `isBorrow` 1 are listed, so returned and handed-on ones drop out after a
  // reload. The code holds the whole loan, including the `id`, `materialNb` and `isBorrow` that
  // `readTool` looks for.
  return (
    <>
      <WholeList of="tjFlow" query={{ operatorId: userId, isBorrow: 1 }} reloadOn="refreshTj" empty="暂无待还">
        {loan => (
          <RecordCard>
            <Cell label="工装名称：">{loan.materialName}</Cell>
            <Cell label="出借日期：">{formatDate(loan.gmtCreat)}</Cell>
            <View style={styles.actions}>
              <Button title="移交" tone="plain" onPress={() => setPassing(loan)} />
              <Button title="归还" onPress={() => giveBack(loan)} />
            </View>
          </RecordCard>
        )}
      </WholeList>
      <Overlay visible={!!passing} onClose={endPassing} place="center">
        <View style={styles.code}>
          <Text style={styles.title}>扫码转交</Text>
          <QrCode text={JSON.stringify(passing ?? {})} size={250} />
          <Text style={styles.hint}>请“接收人”扫码实现移交</Text>
        </View>
      </Overlay>
    </>
  )
}

/** Who had a tool, and until when. */
export const TJFlow = ({ params: { materialNb } }: ScreenProps<'TJFlow'>) => (
  <PagedList of="tjFlow" rowHeight={80} query={{ MATERIAL_NB$eq: materialNb, GMT_CREAT$orderBy: 'DESC' }}>
    {loan => (
      <RecordCard>
        <Cell label="组织名称">{loan.orgName}</Cell>
        <Cell label="借出日期">{formatDate(loan.gmtCreat)}</Cell>
        <Cell label="操作人员">{loan.operator}</Cell>
        <Cell label={Number(loan.isBorrow) === 3 ? '移交日期' : '归还日期'}>
          {Number(loan.isBorrow) === 1 ? '在持' : formatDate(loan.gmtUpDate)}
        </Cell>
      </RecordCard>
    )}
  </PagedList>
)

const styles = StyleSheet.create({
  actions: { width: '100%', flexDirection: 'row', justifyContent: 'flex-end', gap: sizes.gap },
  code: { alignItems: 'center', padding: 20, gap: sizes.gap },
  title: { fontSize: sizes.title, fontWeight: '600', color: colors.text },
  hint: { fontSize: sizes.small, color: colors.label },
})
