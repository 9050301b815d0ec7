import { journey } from './harness.ts'

journey('a wrong password does not let in, the right one does', async plant => {
  const phone = await plant.phone()
  await phone.type('账号', 'operator')
  await phone.type('密码', 'wrong')
  await phone.tap('提交')
  await phone.holds('密码', '')
  await phone.signIn('operator')
  await phone.tap('工作')
  // the session outlives the page
  await phone.page.reload()
  await phone.see('运营监控')
})
