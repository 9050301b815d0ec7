import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ControlledCheckBox } from '../../../components/CheckBox'
import { PanelKey, useSending } from '../../../components/faults'
import { FormScroll } from '../../../components/FormScroll'
import { Heading, Missing, TextRow, useRows, useSubmit } from '../../../components/kit'
import { Overlay } from '../../../components/Overlay'
import type { Result } from '../../../components/saving/submit'
import { TextButton } from '../../../components/TextButton'
import { colors, sizes } from '../../../components/theme'
import { readRows } from '../../../models'
import type { Finding } from '../../../records/kaizen'
import type { EmployeeRecord } from '../../../records/people'
import { adopt } from './adoption'

interface AdoptionSheetProps {
  /** The finding in hand; without one the sheet is closed. */
  finding: Finding | undefined
  adopter: EmployeeRecord | undefined
  onClose: () => void
}

const failure = '发送失败！请重新发送！'

/** What a finding is called as a project, and what it is filed under. The ticks stay for the next finding. */
export function AdoptionSheet({ finding, adopter, onClose }: AdoptionSheetProps) {
  const [typed, setTyped] = useState<{ of: Finding; title: string }>()
  const [ticked, setTicked] = useState<readonly string[]>([])
  const categories = useRows('kaizenCat', undefined, 'refreshCheck')
  const title = (typed && typed.of.id === finding?.id ? typed.title : finding?.title) ?? ''

  const flip = (name: string) =>
    setTicked(now => (now.includes(name) ? now.filter(each => each !== name) : [...now, name]))

  const save = async () => {
    const rule = (await readRows('centsRule'))?.at(0)
    if (!finding || !adopter || !rule) return failure
    return adopt(finding, adopter, {
      title,
      category: ticked.join(','),
      cents: Number(rule.discoveryCentsRatio ?? 0),
    })
  }

  return (
    <Overlay visible={!!finding} onClose={onClose}>
      {/* the inbox below, and the next finding, go on while this one is being sent */}
      <PanelKey value={`adoption ${finding?.id}`}>
        <View style={styles.head}>
          <TextButton title="取消" color={colors.label} onPress={onClose} />
          <Text role="heading" style={styles.title}>
            填写改善资料
          </Text>
          <Send save={save} onSent={onClose} />
        </View>
        <FormScroll style={styles.body}>
          <TextRow
            label="改善标题: "
            placeholder="如果需更换标题，请在此输入新的"
            value={title}
            onChangeText={text => finding && setTyped({ of: finding, title: text })}
          />
          <Heading>改善类别: </Heading>
          <View style={styles.categories}>
            <Missing {...categories} />
            {categories.rows.map(({ id, catName }) => (
              <ControlledCheckBox
                key={id}
                leftText={catName ?? ''}
                isChecked={ticked.includes(catName ?? '')}
                onClick={() => flip(catName ?? '')}
              />
            ))}
          </View>
          <Text style={styles.hint}>提示：您将默认以项目发起者身份加入项目团队</Text>
        </FormScroll>
      </PanelKey>
    </Overlay>
  )
}

/** Leaves with the sheet: who closes that while an adoption is half done is asked about the rest at once. */
const Send = ({ save, onSent }: { save: () => Promise<Result>; onSent: () => void }) => {
  const submit = useSubmit()
  const rest = useSending()
  const send = async () => {
    if (await submit(() => rest(save), { refreshes: 'refreshCheck', success: '积分分配成功！', failure })) onSent()
  }
  return <TextButton title="提交" onPress={send} />
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 4,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  title: { flex: 1, textAlign: 'center', fontSize: sizes.large, fontWeight: '600', color: colors.text },
  body: { flexGrow: 0 },
  categories: { paddingHorizontal: sizes.edge },
  hint: { padding: sizes.edge, fontSize: sizes.small, lineHeight: 19, color: colors.faint },
})
