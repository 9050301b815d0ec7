/*
 * Decides on one application for goods. The screen shows what the same person drew of this
 * material lately and offers to refuse or approve. Approving sends nothing yet: it reads the
 * places in stock, draws a code and opens a panel, and only the button there stores the issue.
 * That runs in two steps, first the application, then the stock. If the stock step can't follow,
 * the application is put back to its former status, so that the goods can be handed out later.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { act, ActionButton, amountIn, InfoRow, Missing, Page, step, useRows, useSubmit } from '../../components/kit'
import { Overlay } from '../../components/Overlay'
import { useGoBack } from '../../components/screenContext'
import { colors, sizes } from '../../components/theme'
import { readRows } from '../../models'
import type { SparePart } from '../../records/equipment'
import { total } from '../../records/fields'
import { isKnown, succeeded } from '../../services/api'
import { getCode } from '../../services/common'
import { formatDate, yearStart } from '../../services/dates'
import type { ScreenProps } from '../../services/navigation'
import { putSpare } from '../../services/operations/equipment'
import { putCsFlow } from '../../services/operations/warehouse'
import { showToast } from '../../services/toast'

const failure = '操作失败，请重新尝试'

/** The storekeeper refuses an application, or approves it and hands out the goods at once. */
export function CSDrawConfirm({ params: application }: ScreenProps<'CSDrawConfirm'>) {
  const { id, status, materialNb, materialName, applicatorId, realName } = application
  // Status 9 is what `send` below writes for goods handed out, so these are draws that went
  // through: this year's, newest first, ten at most.
  const draws = useRows('csFlow', () => ({
    MATERIAL_NB$eq: materialNb,
    APPLICATOR_ID$eq: applicatorId,
    STATUS$eq: 9,
    GMT_CREAT$gt: yearStart(),
    GMT_CREAT$orderBy: 'DESC' as const,
    last$last: 'limit 10',
  }))
  const submit = useSubmit()
  // Holds the code and the places as one value: while it is undefined the panel is closed, and
  // once set both are there. The code thus stays the same while the panel is open, and each new
  // approval draws another.
  const [issue, setIssue] = useState<{ code: string; places: SparePart[] }>()
  const approve = async () => {
    // An empty answer and a failed one differ: an empty list still opens the panel, which then
    // says that no place was found, while a missing one only shows the message.
    const places = await readRows('spare', { MATERIAL_NB$eq: materialNb })
    if (places) setIssue({ code: getCode(), places })
    else showToast('加载失败，请检查网络')
  }
  return (
    <Page
      buttons={
        <>
          <ActionButton
            title="拒绝申请"
            tone="plain"
            act={() => putCsFlow({ id, status: 8 }, { status })}
            refreshes="refreshCs"
            failure={failure}
            leave={useGoBack()}
          />
          <Button title="同意出货" onPress={approve} />
        </>
      }
    >
      <Text role="heading" style={styles.heading}>
        <Text style={styles.strong}>{realName}</Text>近期<Text style={styles.strong}>{materialName}</Text>的领用记录
      </Text>
      <Missing {...draws} empty="暂无记录" />
      {draws.rows.map(draw => (
        <InfoRow key={draw.id} label={formatDate(draw.gmtCreat) ?? ''}>
          {draw.amount} PCS
        </InfoRow>
      ))}
      <Overlay visible={!!issue} place="center">
        {issue && <Issue application={application} submit={submit} onClose={() => setIssue(undefined)} {...issue} />}
      </Overlay>
    </Page>
  )
}

interface IssueProps {
  application: ScreenProps<'CSDrawConfirm'>['params']
  /**
   * Stored with the application when the goods go out, and cleared again if the issue is taken
   * back.
   */
  code: string
  places: SparePart[]
  /** That of the screen, which stays when this is closed. */
  submit: ReturnType<typeof useSubmit>
  onClose: () => void
}

function Issue({ application, code, places, submit, onClose }: IssueProps) {
  const { id, status, materialNb, materialName, realName } = application
  // The amount is converted once, as it is compared with the stock and subtracted from it below.
  const amount = Number(application.amount)
  // what no place alone holds has to be gathered
  const enough = places.find(place => (place.currentInventory ?? 0) >= amount)
  // For 5 pieces and places holding 3 and 7, only the second is shown, with a stock of 7. For 8
  // pieces none is enough, so both are listed and the stock shown is their sum, 10. A place
  // without a figure counts as 0 when compared.
  const shelves = enough ? [enough] : places
  const leave = useGoBack()

  // Returns its outcome to `submit`: an answer, or a text once the application has been put back.
  // The former status goes along as the condition, so an application already decided by somebody
  // else doesn't fit any more.
  const send = async () => {
    const answer = await act(
      `${realName} ${materialName} 出货 ${amount}`,
      [
        // of two storekeepers one gets it, and only he takes the goods
        step(putCsFlow, { id, status: 9, randomCode: code }),
        step(
          putSpare,
          { materialNb, updateType: 0, updateAmount: amount },
          amountIn('spare', { MATERIAL_NB$eq: materialNb }, 'currentInventory', { called: '库存', by: -amount }),
        ),
      ],
      { status },
    )
    // Goes on only if the first step is done, the second is not, and the outcome is known. Full
    // success, full failure and an unclear result go to `submit` unchanged; putting the
    // application back while the stock may already have been reduced would let the goods go out
    // twice.
    if (!answer?.isPartly || !isKnown(answer)) return answer
    // the last ones have gone to somebody else meanwhile: it waits for the next delivery, with a code of its own then
    const isBack = succeeded(await putCsFlow({ id, status, randomCode: null }))
    // If the application couldn't be put back, the half-done answer stands as it is and isn't
    // given up.
    if (!isBack) return answer
    // Comes after the return has succeeded. Given up earlier, the unfinished issue would be lost
    // while the application still counted as handed out.
    await answer.giveUp?.()
    onClose()
    return '库存不足，申领已退回待取'
  }
  // With no place found, the stock reads as unknown instead of 0, since nothing is known about it.
  return (
    <View style={styles.issue}>
      <Text style={styles.label}>库位：</Text>
      <Text style={styles.number}>{shelves.map(shelf => shelf.locationNb).join('、') || '未找到库位'}</Text>
      <InfoRow label="当前库存：">{shelves.length ? total(shelves, shelf => shelf.currentInventory) : '未知'}</InfoRow>
      <InfoRow label="申领数量：">{application.amount}</InfoRow>
      <View style={styles.buttons}>
        <View style={styles.button}>
          <Button title="取消" tone="plain" onPress={onClose} />
        </View>
        <View style={styles.button}>
          <Button title="出货" onPress={() => submit(send, { refreshes: 'refreshCs', failure, leave })} />
        </View>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  heading: { padding: sizes.edge, fontSize: sizes.text, lineHeight: 24, color: colors.label, textAlign: 'center' },
  strong: { fontWeight: 'bold', color: colors.text },
  issue: { paddingTop: 20, paddingBottom: sizes.edge },
  label: { fontSize: sizes.text, color: colors.label, textAlign: 'center' },
  number: { padding: 8, fontSize: 34, fontWeight: 'bold', color: colors.text, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: sizes.gap, padding: sizes.edge, paddingBottom: 0 },
  button: { flex: 1 },
})
