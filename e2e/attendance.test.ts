import { staff } from '../demo/seeds/plant/staff.ts'
import { password } from '../demo/seeds/accounts.ts'
import { journey } from './harness.ts'
import { moment, office } from './harness/office.ts'
import type { Phone } from './harness/phone.ts'

/** The gate of the plant as a phone measures it, and a place some streets away. */
const gate = { latitude: 30.7491, longitude: 120.7497 }
const street = { latitude: 30.757, longitude: 120.748 }

const today = (hours: number) => new Date(new Date().setHours(0, hours * 60, 0, 0))

/** Also those sign in here whose account has no name of its own. */
const signIn = async (phone: Phone, name: string) => {
  await phone.type('账号', staff.find(person => person.name === name)!.account)
  await phone.type('密码', password)
  await phone.tap('提交')
  await phone.see('运营监控')
}

/** Asks the backend as somebody, for what no screen shows or does. */
const backend = async (address: string, username: string) => {
  const form = new URLSearchParams({ grant_type: 'password', username, password })
  const signedIn = await fetch(`${address}/oauth/token`, { method: 'POST', body: form })
  const { access_token: token } = (await signedIn.json()) as { access_token: string }
  return async (path: string, method = 'GET', body?: object) => {
    const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' }
    const answer = await fetch(address + path, { method, headers, body: body && JSON.stringify(body) })
    return (await answer.json()) as { dataSource: Record<string, unknown>[] }
  }
}

journey('a late punch and half a day of leave end in the figures of the month', async plant => {
  const engineer = await plant.phone('engineer', street)
  const { userId } = staff.find(({ account }) => account === 'engineer')!
  const now = today(9.2)
  const personnel = await backend(plant.address, 'admin')
  const figures = async () => {
    const month = `employeeId=${userId}&month=${now.getMonth() + 1}&year=${now.getFullYear()}`
    const [punches] = (await personnel(`/hr/hrPunchRecord/attendanceSts?${month}`)).dataSource
    const [leave] = (await personnel(`/hr/hrLeaveApplicationRecord/leaveSts?${month}`)).dataSource
    return { ...punches, ...leave } as Record<'punchTimes' | 'lateTimes' | 'earlyTimes' | 'salaryLeaveLength', number>
  }
  const before = await figures()

  await engineer.page.clock.setFixedTime(now)
  await engineer.tap('工作')
  await engineer.tap('打卡')
  await engineer.see(/距离打卡区域还有 \d+ 米/)
  await engineer.page.context().setGeolocation(gate)
  await engineer.see('打卡成功，请点击下方“返回”按钮退出')
  await engineer.see('本次打卡记为迟到')
  await engineer.tap('返回')
  // a picture is signed with the present time
  await engineer.page.clock.setFixedTime(new Date())

  await engineer.tap('请假')
  await engineer.tap('新增')
  await engineer.tap('假期类型： ')
  await engineer.tap('带薪病假')
  await engineer.tap('确定')
  await engineer.see('40 小时')
  await engineer.type('请假时长： ', '4')
  await engineer.type('请假原因：', '下午复查牙齿')
  await engineer.tap('添加图片')
  await engineer.pickPicture('图片库')
  await engineer.see('查看图片1')
  await engineer.tap('提交申请')
  await engineer.see('待主管审批')

  const head = await plant.phone()
  await signIn(head, '谢明辉')
  await head.tap('工作')
  await head.tap('核查批复')
  await head.tap('吴浩然')
  await head.tap('通过')
  await head.unsee('吴浩然')

  const [leave] = (await personnel(`/hr/hrLeaveApplicationRecord?EMPLOYEE_ID$eq=${userId}&STATUS$eq=2`)).dataSource
  await personnel('/hr/hrLeaveApplicationRecord', 'PUT', { id: leave!.id, status: 4 })
  const after = await figures()
  const change = Object.entries(after).map(([name, days]) => [name, days - before[name as keyof typeof before]])
  const wanted = { punchTimes: 0.5, lateTimes: 1, earlyTimes: 0, salaryLeaveLength: 0.5 }
  if (JSON.stringify(Object.fromEntries(change)) !== JSON.stringify(wanted)) throw new Error(JSON.stringify(change))

  await engineer.tap('返回')
  await engineer.tap('知识引擎')
  await engineer.tap('吴浩然')
  await engineer.tap('带薪假期')
  await engineer.tap('带薪病假')
  await engineer.see('下午复查牙齿')

  const { holds } = await office(plant.address, 'admin')
  const who = { employeeId: userId, employeeName: '吴浩然', departmentName: '工艺部' }
  await holds(`/hr/hrPunchRecord?EMPLOYEE_ID$eq=${userId}&PUNCH_IN$eq=-1&PUNCH_DATE$ge=${now.getTime()}`, {
    ...who,
    punchDate: now.toISOString(),
    punchIn: -1,
  })
  await holds(`/hr/hrLeaveApplicationRecord?ID$eq=${leave!.id}`, {
    ...who,
    absenseType: 1,
    absenseLength: 4,
    absenseDate: moment,
    absenseReason: '下午复查牙齿',
    specialEvidence: /\/Leave\//,
    supervisorId: staff.find(({ name }) => name === '谢明辉')!.userId,
    status: 4,
  })
})

journey('a place is drawn on the map, changed, and binds a team', async plant => {
  const personnel = await plant.phone('admin', gate)
  await personnel.tap('知识引擎')
  await personnel.tap('考勤管理')
  await personnel.tap('新增')
  await personnel.tap('考勤规则')
  await personnel.see('120.760559')
  await personnel.page.locator('.leaflet-container').tap({ position: { x: 300, y: 150 } })
  await personnel.unsee('120.760559')
  await personnel.type('打卡地点', '东侧仓库')
  await personnel.type('上班时间点 : ', '16')
  await personnel.type('下班时间点 : ', '24')
  await personnel.tap('保存')
  await personnel.tap('考勤设置')
  await personnel.tap('东侧仓库')
  await personnel.tap('编辑')
  await personnel.type('有效半径', '80')
  await personnel.tap('保存')
  await personnel.see('80 米')
  await personnel.tap('返回')
  await personnel.tap('返回')

  await personnel.tap('出勤班组')
  await personnel.tap('维修班')
  await personnel.tap('嘉禾工厂办公楼')
  await personnel.tap(/东侧仓库/)
  await personnel.tap('确定')
  await personnel.see('16:0')
  const { holds } = await office(plant.address)
  await holds('/hr/hrGeoRule?GEO_LOCATION$eq=东侧仓库', {
    geoLocation: '东侧仓库',
    geoRadius: 80,
    geoLongitude: /^120\.76/,
    geoLatitude: /^30\.75/,
    geoTimeIn: 16 * 3600,
    geoTimeOut: 24 * 3600,
  })
})
