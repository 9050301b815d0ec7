import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ask } from '../../components/ask'
import { Button } from '../../components/Button'
import { Input } from '../../components/Input'
import { saveOnce, useRows, useSubmit } from '../../components/kit'
import { Overlay } from '../../components/Overlay'
import { colors, sizes } from '../../components/theme'
import { Shield } from '../../platform/Shield'
import { anotherTap } from '../../platform/shieldProps'
import type { LineStock, StockLocation } from '../../records/warehouse'
import { isLate } from '../../services/decisions'
import { emit } from '../../services/events'
import { putInvDev } from '../../services/operations/warehouse'
import { unchanged } from '../../models'
import { countStatus } from './rules'

/** The stores, with the lists that show their stock. */
const lists = {
  fgInventory: 'refreshFgInv',
  spInventory: 'refreshDeposit',
  rbInventory: 'refreshRb',
  rmInventory: 'refreshRmWh',
  spare: 'refreshCs',
  lrs: 'refreshLmWh',
} as const

/** A place as the books have it by now: its line goes on producing while somebody counts what lies there. */
export const useBooked = <P extends StockLocation & LineStock>(of: keyof typeof lists, place: P) =>
  (useRows(of, { ID$eq: place.id }, lists[of]).rows.at(0) as P | undefined) ?? place

export interface StockTakeProps {
  of: keyof typeof lists
  /** Line-side stock has the stops of the tugger train as its places. */
  place: StockLocation & LineStock
  /** What is said after a count. */
  success?: string
  failure?: string
  /** When the count was as the books say. */
  failureAsBooked?: string
  disabled?: boolean
  onCounted?: () => void
}

/** Compares what lies at a place with the books. The stock itself stays as it is until the deviation is cleared up. */
export function StockTake(props: StockTakeProps) {
  const { of, place, success = '操作成功！', failure = '操作失败，请重新尝试', disabled, onCounted } = props
  const { failureAsBooked = failure } = props
  const { materialName, materialNb } = place
  const site = of === 'lrs'
  const locationNb = site ? String(place.lfSiteSn ?? '') : place.locationNb
  const systemAmount = site ? place.currentInv : place.currentInventory
  const [open, setOpen] = useState(false)
  const [counted, setCounted] = useState('')
  const submit = useSubmit()

  const send = async (checkedAmount: string | number | null | undefined, status: number, text = failure) => {
    const record = { locationNb, materialName, materialNb, systemAmount, checkedAmount, status }
    // what was drawn since the books were read is not missing
    const key = { ID$eq: place.id }
    const isSame = site ? unchanged(of, key, [place], 'currentInv') : unchanged(of, key, [place], 'currentInventory')
    const save = async () => {
      const answer = await saveOnce(putInvDev, record, isSame)
      if (!isLate(answer)) return answer
      setOpen(false)
      // the lists keep their filter: whoever counts goes on with the next place
      emit('settled', true)
      return '账面数量刚有变动，请重新核对'
    }
    const outcome = { refreshes: 'refreshInvDev', success, failure: text, isForm: true } as const
    if (!(await submit(save, outcome))) return
    setOpen(false)
    onCounted?.()
  }
  const start = async () => {
    const question = { title: '盘点报告', message: '盘点数量与系统显示数量是否一致？', buttons: ['不一致', '一致'] }
    const answer = await ask(question)
    if (answer === 1) await send(systemAmount, 0, failureAsBooked)
    if (answer === 0) setOpen(true)
  }
  return (
    <>
      <Button title="盘点" disabled={disabled} onPress={start} />
      <Overlay visible={open} onClose={() => setOpen(false)} place="center">
        <View style={styles.dialog}>
          <Text style={styles.title}>
            {site ? `- 送料点${locationNb} 账实不符 -` : `- 库位${locationNb}账实不符 -`}
          </Text>
          <Input
            autoFocus
            selectTextOnFocus
            accessibilityLabel="盘点数量"
            placeholder="请输入准确的库存数量"
            numeric
            returnKeyType="done"
            value={counted}
            onChangeText={setCounted}
            style={styles.input}
          />
          {/* a second tap on "不一致", which lay here, would report that nothing is left */}
          <Shield isTop lasts={anotherTap}>
            <Button title="提交" onPress={() => send(counted, countStatus(systemAmount, counted))} />
          </Shield>
          <Text style={styles.hint}>点击空白处退出</Text>
        </View>
      </Overlay>
    </>
  )
}

const styles = StyleSheet.create({
  dialog: { padding: 20, gap: sizes.gap },
  title: { color: colors.red, fontSize: sizes.large, lineHeight: 24, fontWeight: 'bold', textAlign: 'center' },
  input: {
    height: sizes.touch,
    paddingHorizontal: sizes.gap,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: sizes.radius,
  },
  hint: { color: colors.faint, fontSize: sizes.small, textAlign: 'center' },
})
