/*
 * Checks the payroll arithmetic without a screen: the tax on a year's income, the reading of typed
 * yuan, and whole payslips. Amounts are whole cents throughout, and most cases sit where rounding
 * or a bracket could shift a result by one. A payslip is worked out from a salary file, a month
 * and the year so far; its tax is the yearly tax including this month, less what was already
 * withheld.
 */
import { payslip, yearlyTax, yuanToCents, type WorkedMonth } from '../../src/records/payslip'

/**
 * A month worked exactly as planned, which each case overlays with what differs. `attendanceDays`
 * and `holidays` together, 31 here, divide the base wage into days.
 */
const nothing: WorkedMonth = {
  output: [],
  shifts: [],
  overtime: 0,
  attendanceDays: 22,
  holidays: 9,
  punchTimes: 22,
  salaryLeaveLength: 0,
}

test.each([
  // each bracket at its upper end, and a cent beyond it
  [-5_000, -150],
  [0, 0],
  [3_600_000, 108_000],
  [3_600_001, 108_000],
  [14_400_000, 1_188_000],
  [14_400_001, 1_188_000],
  [30_000_000, 4_308_000],
  [30_000_010, 4_308_002],
  [42_000_000, 7_308_000],
  [42_000_010, 7_308_003],
  [66_000_000, 14_508_000],
  // 35 % of it is 29,360,135 to the cent; 0.35 times it is a little less
  [83_886_100, 20_768_135],
  [96_000_000, 25_008_000],
  [96_000_100, 25_008_045],
])('a year with %s cents of taxable income owes %s so far', (taxable, tax) => {
  expect(yearlyTax(taxable)).toBe(tax)
})

// An empty or missing amount is 0, but text that is no number gives undefined, so the two can be
// told apart. 1.005 must round up to 101 although 1.005 * 100 falls just short of 100.5 in
// floating point.
test.each([
  ['12.5', 1250],
  ['1.15', 115],
  ['10.05', 1005],
  ['1.005', 101],
  [2.5, 250],
  ['', 0],
  [null, 0],
  ['0', 0],
  ['-3', -300],
  ['-', undefined],
  ['.', undefined],
  ['1.2.3', undefined],
])('%p yuan are %p cents', (yuan, cents) => {
  expect(yuanToCents(yuan)).toBe(cents)
})

/**
 * In the first case one day is missed: 310 − 10 + 300 overtime + 600 ÷ 12 + 200 = 850, less 100
 * for fund and insurances = 750. The year's taxable income is 200 from before + 750 − 50 = 900, of
 * which 3 % is 27. With 5 already withheld, 22 are due and 728 are paid out.
 */
const fixed = {
  unitWageCat: 0,
  baseWage: 310,
  overTimePayPerHour: 30,
  performanceBonus: 600,
  trafficSubsidy: 200,
  houseFundEm: 40,
  pensionInsuranceEm: 30,
  medicalInsuranceEm: 20,
  unemployeementInsuranceEm: 10,
  specAdditionalDeduct: 50,
}
const so = { accIncome: 600, accSpecDeduct: 300, accSpecAdditionalDeduct: 100, accIndividualIncomeTax: 5 }
/**
 * Worth 10 × 15 + 4 × 20 = 230 cents. The case paid by the hour gets them too, to show that they
 * don't count there: 7.55 × 2201 = 16,617.55 rounds to 16,618.
 */
const pieces = [
  { finishedAmount: 10, piecePrice: 15 },
  { finishedAmount: 4, piecePrice: 20 },
]

// Only the figures a case names are compared. Tax never falls below 0, even when more was withheld
// than the year calls for. In the last case the parts of the pay are doubling amounts, 1 to 512
// once the performance bonus is divided by 12, and the deductions double from 10,000 to 320,000.
// No part can therefore be dropped or counted twice without changing the net pay, and the huge
// special deduction keeps tax out of the sum.
test.each([
  [
    'a day missed, ten hours of overtime',
    fixed,
    { overtime: 10, punchTimes: 20, salaryLeaveLength: 1 },
    so,
    { attendanceDeduct: 10, overtimePay: 300, performanceWage: 0, individualIncomeTax: 22, netPay: 728 },
  ],
  [
    'a day more than planned adds to the pay',
    { unitWageCat: 0, baseWage: 310 },
    { punchTimes: 23 },
    {},
    { attendanceDeduct: -10, individualIncomeTax: 9, netPay: 311 },
  ],
  [
    'half a day missed rounds down to the cent',
    { unitWageCat: 0, baseWage: 1000 },
    { punchTimes: 21.5 },
    {},
    { attendanceDeduct: 16 },
  ],
  [
    'leave of a tenth of an hour misses nothing',
    { unitWageCat: 0, baseWage: 1_000_000 },
    { punchTimes: 21.9875, salaryLeaveLength: 0.0125 },
    {},
    { attendanceDeduct: 0, netPay: 970_000 },
  ],
  ['a month without a plan', { baseWage: 500_000 }, { attendanceDays: 0, holidays: 0 }, {}, { attendanceDeduct: 0 }],
  [
    'pieces pay no overtime',
    { unitWageCat: 1, overTimePayPerHour: 30 },
    { output: pieces, overtime: 10 },
    {},
    { performanceWage: 230, overtimePay: 0, individualIncomeTax: 6, netPay: 224 },
  ],
  [
    'hours with a fraction of a cent',
    { unitWageCat: 2 },
    { shifts: [{ shiftLength: 7.55, hourPrice: 2201 }], output: pieces },
    {},
    { performanceWage: 16_618 },
  ],
  [
    'the month in which the bracket changes',
    { unitWageCat: 1, baseWage: 300_000, houseFundEm: 50_000 },
    { output: [{ finishedAmount: 20_000, piecePrice: 30 }] },
    { accIncome: 4_000_000, accSpecDeduct: 250_000, accSpecAdditionalDeduct: 250_000, accIndividualIncomeTax: 105_000 },
    { individualIncomeTax: 78_000, netPay: 772_000 },
  ],
  [
    'more withheld than the year calls for',
    { unitWageCat: 0, baseWage: 500_000, specAdditionalDeduct: 200_000 },
    {},
    { accIndividualIncomeTax: 60_000 },
    { individualIncomeTax: 0, netPay: 500_000 },
  ],
  [
    'December with its bonus and dividend',
    { unitWageCat: 0, baseWage: 1_000_000, annualBonus: 2_000_000, dividend: 500_000, performanceBonus: 100_001 },
    {},
    { accIncome: 12_000_000, accSpecDeduct: 1_000_000, accIndividualIncomeTax: 848_000 },
    // 14,508,333 taxable at 20 % less 16,920 yuan
    { individualIncomeTax: 361_666, netPay: 3_146_667 },
  ],
  [
    'every part of the pay, each with an amount of its own',
    {
      unitWageCat: 0,
      baseWage: 1_000_000_000,
      performanceBonus: 12,
      annualBonus: 2,
      dividend: 4,
      otherBonus: 8,
      trafficSubsidy: 16,
      communicationSubsidy: 32,
      nightShiftAllowance: 64,
      highTemperatureSubsidy: 128,
      houseSubsidy: 256,
      otherSubsidy: 512,
      houseFundEm: 10_000,
      pensionInsuranceEm: 20_000,
      medicalInsuranceEm: 40_000,
      injuryInsuranceEm: 80_000,
      unemployeementInsuranceEm: 160_000,
      maternityInsuranceEm: 320_000,
      specAdditionalDeduct: 2_000_000_000,
    },
    {},
    {},
    { individualIncomeTax: 0, netPay: 1_000_000_000 + 1023 - 630_000 },
  ],
])('%s', (_, file, month, year, slip) => {
  expect(payslip(file, { ...nothing, ...month }, year)).toMatchObject(slip)
})
