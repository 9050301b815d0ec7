import { useContext, useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { IconButton } from '../../components/IconButton'
import { RadioGroup } from '../../components/RadioGroup'
import { act, amountIn, Missing, Section, step, useRows, useSubmit } from '../../components/kit'
import { RowsMoved } from '../../components/screenContext'
import { colors, sizes } from '../../components/theme'
import { numberOf, sameId, type Id } from '../../records/fields'
import { drawSpare } from '../../services/operations/equipment'

/** Takes spare parts of one model out of the consumables store. */
export function SpareDraw({ model }: { model: string }) {
  const { rows, busy, failed, load } = useRows('spare', { MODEL_MN$eq: model })
  const [chosen, setChosen] = useState<Id>()
  const [amount, setAmount] = useState(1)
  const [drawn, setDrawn] = useState<boolean>()
  const spare = rows.find(row => sameId(row.id, chosen))
  const stock = numberOf(spare?.inventory) ?? 0
  const reserve = numberOf(spare?.safetyStock) ?? 0
  const isPossible = amount >= 1 && amount <= stock

  const submit = useSubmit()
  const onMove = useContext(RowsMoved)
  const take = async () => {
    setDrawn(undefined)
    const taken = amountIn('spare', { ID$eq: chosen }, 'inventory', { called: '库存', by: -amount })
    const draw = step(drawSpare, { drawAmount: amount, spareId: chosen }, taken)
    const book = () => act(`${spare?.partName ?? ''} ${amount}件 领用`, [draw])
    const answer = await submit(book, { failure: '操作失败，请重新尝试' })
    if (!answer) return
    setDrawn(answer.rows !== 0)
    void load()
    // a second tap is not meant for another part
    onMove()
  }

  return (
    <Section title="选择配件">
      <Missing rows={rows} busy={busy} failed={failed} load={load} />
      {rows.length === 0 && !busy && !failed && <Text style={styles.red}>该型号的部件暂无库存！</Text>}
      {rows.length > 0 && (
        <>
          <RadioGroup
            choices={rows.map(({ id, partName, modelMn, position, inventory }) => ({
              label: `${partName ?? ''}   ${modelMn ?? ''}  库位${position ?? ''}  ${numberOf(inventory) ?? 0} PCS`,
              value: id ?? '',
            }))}
            value={chosen}
            onChange={setChosen}
          />
          <View style={styles.line}>
            <Text style={styles.label}>填写数量：</Text>
            <IconButton icon="minus" label="减少" onPress={() => setAmount(amount - 1)} />
            <Text style={[styles.red, styles.amount]}>{amount} PCS</Text>
            <IconButton icon="plus" label="增加" onPress={() => setAmount(amount + 1)} />
            <Button
              title="领用"
              disabled={!isPossible}
              color={isPossible ? (amount > stock - reserve ? '#ffa500' : '#008000') : '#c0c0c0'}
              onPress={take}
            />
          </View>
          {drawn && <Text style={styles.green}>操作成功</Text>}
          {drawn === false && <Text style={styles.red}>库存不足</Text>}
        </>
      )}
    </Section>
  )
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap' },
  label: { fontSize: sizes.text, color: colors.label },
  red: { fontSize: sizes.text, color: colors.red },
  green: { fontSize: sizes.text, color: '#008000' },
  amount: { minWidth: 56, textAlign: 'center', fontWeight: 'bold' },
})
