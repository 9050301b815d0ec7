/*
 * Draws one screen per case and looks whether its list shows the record that belongs there and
 * none of those that differ from it in one respect. A case gives the screen, the table behind its
 * list, a record that belongs and the changes that would put it elsewhere. The single test at the
 * end turns each of these into stored records, marks them by a number in the field that the list
 * shows, and then searches the screen for the marks.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import type { ReactElement } from 'react'
import type { Path } from '../demo/tables'
import { MyLeaveRecord } from '../src/screens/attendance/myLeave'
import { EquipmentCare } from '../src/screens/equipment/EquipmentCare'
import { SalWelDetail } from '../src/screens/payroll/files'
import { MySalRecord } from '../src/screens/payroll/mine'
import { RecPay } from '../src/screens/purchasing/payments'
import { PromotionApplicationDetail } from '../src/screens/talent/promotions'
import { CurriculumCertification } from '../src/screens/training/CurriculumCertification'
import { CSApply, DeDrFl } from '../src/screens/warehouse/consumables'
import { TJReturn } from '../src/screens/warehouse/tools'
import { me, startPlant } from './plant'

/**
 * Read once when the module loads, so that the screens' parameters and the records of all cases
 * are built from the same moment.
 */
const now = new Date()
const [year, month] = [now.getFullYear(), now.getMonth() + 1]
/**
 * Months count from 0, so this is 31 December at 23:59: the last minute that still belongs to the
 * year before, which tests the border of the year closely.
 */
const lastYear = new Date(year - 1, 11, 31, 23, 59).getTime()
/**
 * Midnight at the start of tomorrow, the first moment that is no longer today. On the last day of
 * a month the day runs over, and Date carries it on: 32 January becomes 1 February.
 */
const tomorrow = new Date(year, month - 1, now.getDate() + 1).getTime()

interface Case {
  shows: ReactElement
  /** The part of the screen that has the list. */
  opens?: string
  /**
   * The table that receives the records, not the route of the screen.
   */
  at: Path
  /** What the list shows of a record; it tells here which one that is. */
  field: string
  /**
   * Everything by which the list chooses its records. The test adds the value of `field` itself,
   * so it is left out here.
   */
  belongs: object
  /** With one of these in place of its own, it belongs somewhere else. */
  unless: object[]
}

const cases: Record<string, Case> = {
  'the own leave of a year': {
    shows: <MyLeaveRecord params={{ absenseType: 2 }} />,
    at: '/hr/hrLeaveApplicationRecord',
    field: 'absenseReason',
    belongs: { employeeId: me, absenseType: 2, status: 4, absenseDate: now.getTime() },
    unless: [{ employeeId: 8 }, { absenseType: 1 }, { status: 3 }, { absenseDate: lastYear }],
  },
  'a leave that is granted once': {
    shows: <MyLeaveRecord params={{ absenseType: 3 }} />,
    at: '/hr/hrLeaveApplicationRecord',
    field: 'absenseReason',
    belongs: { employeeId: me, absenseType: 3, status: 4, absenseDate: lastYear },
    unless: [{ employeeId: 8 }, { status: 0 }],
  },
  'the payslips of a year': {
    shows: <SalWelDetail params={{ employeeId: me }} />,
    at: '/hr/hrPayrollRecords',
    field: 'netPay',
    belongs: { employeeId: me, salaryYear: year, salaryMonth: month - 1 },
    unless: [{ employeeId: 8 }, { salaryYear: year - 1 }, { salaryMonth: month }],
  },
  'the own payslips since last year': {
    shows: <MySalRecord />,
    at: '/hr/hrPayrollRecords',
    field: 'netPay',
    belongs: { employeeId: me, salaryYear: year - 1, salaryMonth: 1 },
    unless: [{ employeeId: 8 }, { salaryYear: year - 2 }],
  },
  'what somebody who wants a promotion has proved': {
    shows: <PromotionApplicationDetail params={{ employeeId: 8, status: 0 }} />,
    at: '/hr/hrEmployeeCompetency',
    field: 'subject',
    belongs: { employeeId: 8, status: 3 },
    unless: [{ employeeId: me }, { status: 2 }],
  },
  'what a promotion asks for': {
    shows: <PromotionApplicationDetail params={{ targetPositionCat: '技术', targetLevel: 3, status: 0 }} />,
    at: '/hr/hrPositionCompetencyMap',
    field: 'subject',
    belongs: { positionCat: '技术', positionLevel: 3 },
    unless: [{ positionCat: '管理' }, { positionLevel: 2 }],
  },
  'the own applications for consumables': {
    shows: <CSApply params={{}} />,
    opens: '历史',
    at: '/lg/lgCsFlow',
    field: 'materialName',
    belongs: { applicatorId: me, gmtCreat: now.getTime() },
    unless: [{ applicatorId: 8 }, { gmtCreat: lastYear }],
  },
  'consumables that somebody waits for': {
    shows: <DeDrFl />,
    opens: '待取',
    at: '/lg/lgCsFlow',
    field: 'materialName',
    belongs: { applicatorId: 8, status: 7 },
    unless: [{ status: 9 }, { status: 8 }, { applicatorId: null }],
  },
  'tools to bring back': {
    shows: <TJReturn />,
    at: '/lg/lgTjFlow',
    field: 'materialName',
    belongs: { operatorId: me, isBorrow: 1 },
    unless: [{ operatorId: 8 }, { isBorrow: 0 }],
  },
  'what customers owe': {
    shows: <RecPay />,
    at: '/sale/saleOrder',
    field: 'orderNb',
    belongs: { paymentStatus: 0, status: 2 },
    unless: [{ paymentStatus: 1 }, { status: 3 }],
  },
  'what the plant owes': {
    shows: <RecPay />,
    opens: '应付待处理',
    at: '/pur/purOrder',
    field: 'purOrderNb',
    belongs: { paymentStatus: 0 },
    unless: [{ paymentStatus: 1 }],
  },
  'the care of a day': {
    shows: <EquipmentCare />,
    at: '/ma/maEcPlan',
    field: 'equipmentName',
    belongs: { ecDay: now.getTime() },
    unless: [{ ecDay: tomorrow }, { ecDay: lastYear }],
  },
  'courses that wait for their certification': {
    shows: <CurriculumCertification />,
    at: '/hr/hrCurriculumPool',
    field: 'courseTitle',
    belongs: { status: 0 },
    unless: [{ status: 1 }, { status: 2 }],
  },
}

/**
 * Both fit a field with a name as well as one with an amount. The test searches for 111 and 222
 * only, which are still found where an amount is divided by 100: 11100 becomes 111.
 */
const [own, other] = [11100, 22200]

test.each(Object.entries(cases))('%s', async (_, { shows, opens, at, field, belongs, unless }) => {
  await startPlant(db => {
    // The cast gives one signature for whichever table the case names. The compiler therefore does
    // not compare the records with the fields of that table.
    const table = db.table(at) as { insert(record: object): unknown }
    // The order of the spreads matters: the difference must come after the fields it replaces. For
    // the tools to bring back this stores one record of operator 8 and one with isBorrow 0, both
    // otherwise right, so a failure points to a single condition.
    for (const difference of unless) table.insert({ ...belongs, ...difference, [field]: other })
    table.insert({ ...belongs, [field]: own })
  })
  await render(shows)
  // Some lists lie behind a tab or button, and their rows can be looked for only after it was
  // pressed.
  if (opens) await fireEvent.press(screen.getByText(opens))
  // Waits until the rows have arrived. The length also fails a screen that shows the right record
  // twice.
  expect(await screen.findAllByText(/111/)).toHaveLength(1)
  // This has to follow the wait above, because before the rows arrive it would hold for a list
  // that shows too much as well.
  expect(screen.queryByText(/222/)).toBeNull()
})
