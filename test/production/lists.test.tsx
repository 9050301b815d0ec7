import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import type { ComponentType } from 'react'
import { routes } from '../../src/app/routes'
import { OverlayHost } from '../../src/components/OverlayHost'
import { PutPli } from '../../src/screens/production/capabilities'
import { PutLs } from '../../src/screens/production/stations'
import { PrdTeamDetail, PutPrdTeam } from '../../src/screens/production/teams'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent, signIn, writes } from '../backend'

beforeAll(() => {
  signIn()
  setTopLevelNavigator({ navigate: jest.fn(), goBack: jest.fn() })
  setToastDisplay(() => {})
})

/** Presses the topmost of what is called so. */
const press = async (text: string) => fireEvent.press((await screen.findAllByText(text)).at(-1)!)

test.each([
  ['LineStation', 'PutLs', ['确定'], '/prd/prdLineStation/page'],
  ['LineStation', 'PutLs', ['删除', '确定'], '/prd/prdLineStation/page'],
  ['ProductLineInfo', 'PutPli', ['确定'], '/prd/prdProductLineInfo/page'],
  ['ProductLineInfo', 'PliDetail', ['删除', '确定'], '/prd/prdProductLineInfo/page'],
  ['PrdShift', 'PutPrdShift', ['确定'], '/prd/prdWrt'],
  ['PrdBom', 'NewPrdBom', ['确定'], '/prd/prdBom/page'],
  ['PrdBom', 'EditPrdBom', ['确定'], '/prd/prdBom/page'],
  ['PrdBom', 'PrdBomDetail', ['删除', '确定'], '/prd/prdBom/page'],
  ['StartCheck', 'NewStartCheck', ['确定'], '/prd/prdStartCheck/page'],
  ['StartCheck', 'EditStartCheck', ['确定'], '/prd/prdStartCheck/page'],
  ['StartCheck', 'StartCheckDetail', ['删除', '确定'], '/prd/prdStartCheck/page'],
  ['WorkInstruction', 'NewWi', ['确定'], '/prd/prdWi/page'],
  ['WorkInstruction', 'EditWi', ['确定'], '/prd/prdWi/page'],
  ['WorkInstruction', 'EditWi', ['删除', '确定'], '/prd/prdWi/page'],
  ['PrdTeam', 'PutPrdTeam', ['确定'], '/hr/orgTeam?sql'],
  ['AndonCat', 'PutAc', ['确定'], '/andon/andonCategory/page'],
  ['AndonCat', 'AcDetail', ['删除', '确定'], '/andon/andonCategory/page'],
  ['AndonRes', 'NewAr', ['确定'], '/andon/andonResponder/page'],
  ['AndonRes', 'EditAr', ['确定'], '/andon/andonResponder/page'],
  ['EquSys', 'PutEquSys', ['确定'], '/ma/maSystem/page'],
  ['EquSys', 'PutEquSys', ['删除', '确定'], '/ma/maSystem/page'],
  ['EquPart', 'NewEquPart', ['确定'], '/ma/maEquPart/page'],
  ['EquPart', 'PutEquPart', ['确定'], '/ma/maEquPart/page'],
  ['EquPart', 'EquPartDetail', ['删除', '确定'], '/ma/maEquPart/page'],
  ['EquList', 'NewEquList', ['确定'], '/ma/maEquipment/page'],
  ['EquList', 'PutEquList', ['确定'], '/ma/maEquipment/page'],
  ['EquList', 'EquListDetail', ['删除', '确定'], '/ma/maEquipment/page'],
  ['ECList', 'PutEcList', ['新建保养项'], '/ma/maEcList/page'],
  ['ECList', 'EcListDetail', ['删除', '确定'], '/ma/maEcList/page'],
])('the list %s loads again after %s %j', async (list, other, presses, path) => {
  const open = async (name: string) => (await routes[name as 'PutLs'].screen!()) as ComponentType<{ params?: object }>
  const [List, Other] = await Promise.all([list, other].map(open))
  backend()
  await render(
    <>
      <List />
      {/* a form without a record sends all of it */}
      <Other params={presses[0] === '删除' ? { id: 7 } : {}} />
      <OverlayHost />
    </>,
  )
  // a look before a save is no search
  const isLook = (url: string) => /\?ID\$eq=|size_page=1$/.test(url)
  const searches = () => sent.filter(({ method, url }) => method === 'GET' && url.startsWith(path) && !isLook(url))
  await waitFor(() => expect(searches()).toHaveLength(1))
  for (const text of presses) await press(text)
  await waitFor(() => expect(searches()).toHaveLength(2))
  expect(writes()).toHaveLength(1)
})

test('a product has a line that makes it and one that uses it', async () => {
  const dataSource = [
    { lineId: 21, lineName: '电机线' },
    { lineId: 22, lineName: '水泵线' },
  ]
  backend(() => ({ code: 200, dataSource }))
  await render(
    <>
      <PutPli params={undefined} />
      <OverlayHost />
    </>,
  )
  for (const text of ['产线名称', '电机线', '下游客户', '水泵线', '确定']) await press(text)
  expect(writes()).toMatchObject([{ body: { lineId: 21, consumerId: 22 } }])
})

test('a record keeps the name of a line that was abolished, and a new station belongs to another', async () => {
  const units = [
    { id: 21, orgName: '电机线', status: 0 },
    { id: 22, orgName: '水泵线', status: 1 },
  ]
  const lines = [{ lineId: 22, lineName: '水泵线' }]
  backend(({ url }) => ({ code: 200, dataSource: url.startsWith('/orgM/org') ? units : lines }))
  const { rerender } = await render(<PutPli params={{ id: 1, lineId: 21 }} />)
  expect(await screen.findByText('电机线')).toBeOnTheScreen()
  await rerender(
    <>
      <PutLs params={undefined} />
      <OverlayHost />
    </>,
  )
  await press('产线名称')
  expect(await screen.findByText('水泵线')).toBeOnTheScreen()
  expect(screen.queryByText('电机线')).toBeNull()
})

const people = [
  { id: 1, userId: 11, realName: '李晓燕' },
  { id: 2, userId: 12, realName: '王建国' },
]

test('each member of a team has a station of his own, and leaves alone', async () => {
  backend(({ url }) => ({
    code: 200,
    dataSource: url.includes('/employee')
      ? [...people, { id: 3, userId: 13, realName: '赵海涛' }]
      : url.includes('/prdLineStation')
        ? [{ id: 1, opName: '叶轮装配' }]
        : url.includes('/orgTeam')
          ? [{ id: 3, memberId: 13, memberName: '赵海涛' }]
          : [],
  }))
  const team = { orgId: 22, orgName: '水泵线', teamName: '甲班' }
  const { rerender } = await render(
    <>
      <PutPrdTeam params={team} />
      <OverlayHost />
    </>,
  )
  await press('增加成员')
  expect(await screen.findByText('李晓燕')).toBeOnTheScreen()
  expect(screen.queryByText('赵海涛')).toBeNull()
  for (const { realName } of people) await press(realName)
  await press('确定')
  await press('王建国')
  await press('叶轮装配')
  await press('确定')
  const [{ body }] = writes()
  expect(body).toMatchObject(team)
  expect(JSON.parse((body as { teamArr: string }).teamArr)).toEqual([
    { memberName: '李晓燕', memberId: 11, workStation: null },
    { memberName: '王建国', memberId: 12, workStation: '叶轮装配' },
  ])

  await rerender(
    <>
      <PrdTeamDetail params={team} />
      <OverlayHost />
    </>,
  )
  await fireEvent.press(await screen.findByLabelText('删除赵海涛'))
  await press('确定')
  await act(async () => {})
  expect(writes().slice(1)).toMatchObject([{ method: 'DELETE', url: '/hr/orgTeam?ID$eq=3' }])
})
