import { ask } from '../../components/ask'
import { dispatch } from '../../models'
import { isCode, readAnyCode, type Code } from '../../records/codes'
import { navigate } from '../../services/navigation'

const screens = {
  finishedGoods: 'FpWorld',
  semiFinished: 'SpWorld',
  rawMaterial: 'RmWorld',
  consumables: 'CsWorld',
  lineSide: 'LmWorld',
  returnedGoods: 'RbWorld',
  equipment: 'EquWorld',
  meetingRoom: 'MrWorld',
  train: 'Pick',
} as const

const kinds = Object.keys(screens) as (keyof typeof screens)[]

/** Opens the screen that belongs to a scanned code; 'again' means that another one has to be scanned. */
export const openCode = async (text: string) => {
  const code = readAnyCode(text) ?? {}
  if (isCode('station', code)) {
    dispatch({ type: 'workScan/save', payload: code })
    return navigate(Number(code.workFlag) === 1 ? 'ShiftPrdPlan' : 'NextPrdMission', code)
  }
  if (isCode('person', code)) {
    const answer = await ask({ title: '提示', message: '请决定即将进行的事项', buttons: ['稍后再说', '分配任务'] })
    return answer === 1 ? navigate('NewMission') : 'again'
  }
  const kind = kinds.find(name => isCode(name, code))
  if (kind) return navigate(screens[kind], code as Code<typeof kind>)
  await ask({ title: '提示', message: '对不起，无法识别，请扫描可以识别的二维码！' })
  return 'again'
}
