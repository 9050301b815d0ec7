import assert from 'node:assert/strict'
import { formatDate } from '../src/services/dates.ts'
import { person } from '../demo/seeds/plant/staff.ts'
import { journey } from './harness.ts'
import { dayIn, pickDay } from './harness/days.ts'
import { office } from './harness/office.ts'
import type { Phone } from './harness/phone.ts'

const tomorrow = () => dayIn(1)
const showTomorrow = (phone: Phone) => pickDay(phone, '会议日期', tomorrow())
const openBooking = async (phone: Phone) => {
  await phone.tap('工作')
  await phone.tap('预定会议室')
  await showTomorrow(phone)
}
const book = async (phone: Phone, from: string, to: string) => {
  await phone.tap(from)
  await phone.tap(to)
  await phone.tap('确定')
}

journey(
  'one books a room, one comes, one refuses, and a cancelled meeting sets the room free',
  async plant => {
    const manager = await plant.phone('manager')
    await manager.tap('工作')
    await manager.tap('会议室设置')
    await manager.tap('新增')
    await manager.type('会议室名称', '启明会议室')
    await manager.type('最大座位数', '20')
    await manager.tap('上传照片')
    await manager.pickPicture('图片库')
    await manager.see('更新照片')
    await manager.tap('确定')
    await manager.see('启明会议室')
    await manager.tap('返回')

    const operator = await plant.phone('operator')
    const engineer = await plant.phone('engineer')
    await openBooking(engineer)
    await engineer.tap('启明会议室')

    await openBooking(manager)
    await manager.type('会议主题', '换型评审')
    await manager.tap('启明会议室')
    await book(manager, '09:00~09:30', '10:00~10:30')
    await manager.tap('邀请参会人')
    await manager.tap('选择组外接收人')
    for (const name of ['李晓燕', '吴浩然']) {
      await manager.type('搜索', name)
      await manager.page.keyboard.press('Enter')
      await manager.tap(name)
    }
    await manager.see('已选择: 2人')
    await manager.tap('确定')
    await manager.tap('发出邀请')

    await operator.tap('会议提醒')
    await operator.see('换型评审')
    await operator.tap('已读')
    await operator.see('暂无会议')
    await operator.tap('待参会')
    await operator.see('换型评审')
    await operator.page.clock.setFixedTime(tomorrow())
    plant.showToCamera(`{"id":1,"date":"${formatDate(tomorrow())}"}`)
    await operator.tap('签到')
    await operator.see('签到成功！')

    // all was free when he opened the panel
    await book(engineer, '10:00~10:30', '10:30~11:00')
    await engineer.see('糟糕，该时段已被他人抢占')
    await engineer.tap('返回预定')
    await engineer.tap('启明会议室')
    await engineer.see('已被周国栋预定')
    await engineer.page.goBack()
    await engineer.tap('返回')
    await engineer.tap('我的会议')
    await engineer.tap('拒绝')
    await engineer.see('暂无会议')
    await engineer.tap('待参会')
    await engineer.see('暂无会议')
    await engineer.tap('返回')

    await manager.tap('我的会议')
    await manager.tap('待参会')
    await manager.tap('评估')
    await manager.see('李晓燕')
    await manager.unsee('吴浩然')
    await manager.tap('返回')
    await manager.tap('取消')
    await manager.tap('确定')
    await manager.see('暂无会议')

    await openBooking(engineer)
    await engineer.tap('启明会议室')
    await book(engineer, '10:00~10:30', '10:30~11:00')
    await engineer.see('预定成功！')

    const { holds } = await office(plant.address)
    await holds('/kaizen/kaizenMeeting?STATUS$eq=0', {
      meetingTopic: '换型评审',
      meetingRoom: '启明会议室',
      meetingStart: tomorrow().setHours(9),
      meetingEnd: tomorrow().setHours(10, 30),
      invitor: '周国栋',
      invitorId: person('manager').userId,
      status: 0,
    })
    await holds('/kaizen/kaizenMeetingRoom', {
      cname: '启明会议室',
      seats: 20,
      roomPicUrl: /\/MeetingRoom\//,
      isOpen: 1,
      allowScanSeize: 1,
    })
  },
  { seed: 'empty-line' },
)

journey('a meeting is graded by the rating sheet', async plant => {
  const leader = await plant.phone('leader')
  await leader.tap('知识引擎')
  await leader.tap('会议评估表')
  await leader.tap('新增')
  await leader.type('选项', '频繁接打电话')
  await leader.type('扣分', '0.27')
  await leader.tap('确定')
  // a changed item stays one
  await leader.tap('频繁接打电话')
  await leader.type('扣分', '0.3')
  await leader.tap('确定')
  await leader.see('频繁接打电话')
  await leader.see('0.3')
  await leader.unsee('0.27')
  await leader.tap('返回')

  await leader.tap('工作')
  await leader.tap('我的会议')
  await leader.tap('待参会')
  await leader.tap('评估')
  await leader.tap('李晓燕')
  for (const shortcoming of ['迟到', '缺席', '频繁接打电话', '缺席']) await leader.tap(shortcoming)
  await leader.see('评分结果：0.5 分')
  await leader.setNetwork(false)
  await leader.tap('确定')
  await leader.see('操作失败，请重新尝试')
  await leader.setNetwork(true)
  await leader.tap('李晓燕')
  await leader.see('评分结果：0.5 分')
  await leader.tap('确定')
  await leader.see('2颗半星')
  await leader.tap('完成评价')
  await leader.tap('评价完毕')
  await leader.see('会议状态：已结束')

  const { read } = await office(plant.address)
  const { meetingScore, deductExplain } = await read('/kaizen/kaizenMeetingRecord?MEETING_SCORE$eq=0.5&ID$orderBy=ASC')
  assert.deepEqual([meetingScore, deductExplain], [0.5, '; 迟到; 频繁接打电话'])
})

journey('who leaves while a room is being booked is told by name what became of it', async plant => {
  const phone = await plant.phone('planner')
  await openBooking(phone)
  let answer = () => {}
  const isLate = new Promise<void>(resolve => (answer = resolve))
  await phone.page.route('**/kaizen/kaizenMeeting', async route => {
    await isLate
    await route.continue()
  })
  await phone.tap('远航会议室')
  await book(phone, '07:00~07:30', '08:00~08:30')
  await phone.tap('返回')
  await phone.tap('我的会议')
  answer()
  await phone.see(/^“远航会议室 .* 7:00 预定 [\d:]+”已提交$/)
  await phone.tap('确定')
  await phone.tap('待参会')
})
