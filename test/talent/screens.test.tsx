/*
 * Renders the talent screens for the signed-in user 7 and checks what they send and which choices
 * they offer. Some tests press through a whole form and compare the bodies, others look only at
 * which buttons or texts a given status leaves. Screens that open a picker are rendered together
 * with OverlayHost, where its options appear.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { dispatch } from '../../src/models'
import { CompetencyPreAssessment, CompetencySelfAssessment } from '../../src/screens/talent/claims'
import { CompetencyDemandDetail } from '../../src/screens/talent/demands'
import { NewPromotionApplication, PromotionApplicationDetail } from '../../src/screens/talent/promotions'
import { setToastDisplay } from '../../src/services/toast'
import { backend, signIn, writes } from '../backend'

const toasts: string[] = []
beforeAll(() => {
  // The session and the login state both have to say 7, since the tests tell the user's own
  // records from those of others by it.
  signIn(7)
  setToastDisplay(text => void toasts.push(text))
  dispatch({ type: 'login/save', payload: { userId: 7 } })
})
beforeEach(() => void (toasts.length = 0))

const press = (text: string) => fireEvent.press(screen.getByText(text))
const bodies = () => writes().map(({ body }) => body)
/**
 * The row id 3 and the userId 7 differ on purpose: a body that carried 3 as employeeId would show
 * that the wrong one was used.
 */
const me = { id: 3, userId: 7, realName: '吴浩然', positionCat: '技术岗', positionLevel: null }

test('the photos of a claim are stored once, though the claim itself is refused at first', async () => {
  // Read at the moment of each request, so raising it to 200 between the presses lets the second
  // claim through.
  let code = 500
  backend(({ method, url }) => {
    if (method === 'GET') return { code: 200, dataSource: url.includes('/employee?') ? [me] : [] }
    return url.includes('Evidence') ? { code: 200, savedId: 40 } : { code }
  })
  const demand = { id: 9, employeeId: 8, employeeName: '李晓燕', competencyCat: '技能', demandSubject: '点检' }
  await render(<CompetencyPreAssessment params={{ ...demand, demandLevel: 3 }} />)
  await press('提交')
  expect(toasts).toEqual(['证明材料上传成功，正在发送预评结果', '能力记录尚未记入'])
  code = 200
  await press('提交')
  const claim = {
    status: 2,
    competencyDemandId: 9,
    employeeId: 8,
    employeeName: '李晓燕',
    competencyCat: '技能',
    subject: '点检',
    competencyLevel: 3,
    preAppraiser: '吴浩然',
    evidenceId: 40,
  }
  // The evidence is sent once and its savedId 40 is kept, so the repeated claim refers to the same
  // record. The second press sends only the claim.
  expect(bodies()).toEqual([{ applicationDoc: '[]', employeeId: 8 }, claim, claim])
  expect(toasts.at(-1)).toBe('预评结果发送成功！')
})

test('another category takes the subject away', async () => {
  backend(({ url }) => ({ code: 200, dataSource: url.includes('/map?') ? [{ subject: '点检' }] : [] }))
  await render(
    <>
      <CompetencySelfAssessment />
      <OverlayHost />
    </>,
  )
  await press('类别')
  await press('技能')
  await press('科目')
  // The subjects are offered only after a search.
  await press('搜索')
  await press('点检')
  expect(screen.getByText('点检')).toBeOnTheScreen()
  await press('类别')
  await press('认知')
  expect(screen.queryByText('点检')).toBeNull()
})

test('who has no level yet is offered the first one, and each further category begins there', async () => {
  // The key is spelled positonCat in the data that the screen reads, so it must stay like this
  // here.
  const rows = [{ positonCat: '技术岗' }, { positonCat: '管理岗' }]
  backend(({ url }) => ({ code: 200, dataSource: url.includes('/map?') ? rows : [me] }))
  await render(
    <>
      <NewPromotionApplication />
      <OverlayHost />
    </>,
  )
  // The employee's level is null, and the form proposes 1.
  const level = await screen.findByDisplayValue('1')
  await fireEvent.changeText(level, '4')
  const choose = async (category: string) => {
    await press('申请岗位类别')
    // Lets the pending answer with the categories arrive before one is looked for.
    await act(async () => {})
    await fireEvent.press(screen.getByRole('radio', { name: category }))
  }
  // Choosing the category that the employee already has keeps the typed 4. A different one starts
  // over at 1, as the next choice shows.
  await choose('技术岗')
  expect(screen.getByDisplayValue('4')).toBeOnTheScreen()
  await choose('管理岗')
  expect(screen.getByDisplayValue('1')).toBeOnTheScreen()
  await press('确定')
  expect(bodies()).toMatchObject([{ employeeId: 7, targetPositionCat: '管理岗', targetLevel: 1, status: 0 }])
})

// Deciding needs status 0 and an applicant other than user 7. Either condition alone is not
// enough.
test.each([
  { status: 0, employeeId: 8, isOpen: true },
  // the own one
  { status: 0, employeeId: 7, isOpen: false },
  { status: 1, employeeId: 8, isOpen: false },
  { status: 2, employeeId: 8, isOpen: false },
])(
  'an application of $employeeId in status $status can be decided on: $isOpen',
  async ({ status, employeeId, isOpen }) => {
    backend(() => ({ code: 200, dataSource: [] }))
    await render(<PromotionApplicationDetail params={{ id: 1, status, employeeId }} />)
    // Both buttons are present in each case and must agree: two matches mean that both are enabled
    // or both disabled.
    expect(screen.getAllByRole('button', { name: /^(驳回|通过)$/, disabled: !isOpen })).toHaveLength(2)
  },
)

test('a demand shows its course, and can be rejected while nobody has dealt with it', async () => {
  backend(() => ({ code: 200, dataSource: [{ id: 4, courseName: '点检入门' }] }))
  const view = await render(<CompetencyDemandDetail params={{ id: 1, status: 1, trainingProgramId: 4 }} />)
  expect(await screen.findByText(/点检入门/)).toBeOnTheScreen()
  expect(screen.queryByText('拒绝')).toBeNull()
  await view.unmount()
  // The backend would answer any request with the course, so its absence here follows from the
  // demand itself, which belongs to no training.
  await render(<CompetencyDemandDetail params={{ id: 2, status: 0, trainingProgramId: '' }} />)
  expect(screen.getByText('拒绝')).toBeOnTheScreen()
  expect(screen.queryByText('课程')).toBeNull()
})
