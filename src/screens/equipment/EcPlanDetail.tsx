/*
 * Carries a care plan from check-in to report. Scanning the code at the care point sends status 1,
 * and the form then sends the text and two photos under the same plan id. The plan from the
 * navigation parameters is the state at opening and stays as it is, so a check-in made here is
 * remembered separately. Status and report together decide whether the page can be edited and
 * which buttons it has.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { ActionBand } from '../../components/ActionBand'
import {
  act,
  ActionButton,
  InfoRow,
  Missing,
  Page,
  Row,
  SaveButton,
  step,
  TextRow,
  useEditButton,
  useForm,
  useRows,
} from '../../components/kit'
import { PictureStrip } from '../../components/PictureStrip'
import { NotSent, scanCode } from '../../components/scan'
import { useGoBack } from '../../components/screenContext'
import type { CarePlan } from '../../records/equipment'
import { sameId } from '../../records/fields'
import { succeeded } from '../../services/api'
import { refresh } from '../../services/events'
import { navigate, type ScreenProps } from '../../services/navigation'
import { deleteEcPlan, putEcPlan } from '../../services/operations/equipment'
import { deleteDroppedPictures, readPictures } from '../../services/pictures'
import { showToast } from '../../services/toast'
import { deletion } from './deletion'

const wrongCode = '扫描到错误的二维码，请核对后再试'

/** The code at the care point proves that somebody is there. */
const checkIn = ({ id, ecListId, equipmentName }: CarePlan, onDone: () => void) =>
  scanCode('carePoint', {
    wrong: wrongCode,
    // Whatever is returned refuses the scan, either as a text or as NotSent when the code was
    // right but sending failed. Returning nothing accepts it.
    refuse: async scanned => {
      // Compared before anything is sent, so a code from another care point cannot check this plan
      // in.
      if (!sameId(scanned.ecListId, ecListId)) return wrongCode
      const answer = await act(`${equipmentName ?? '保养'} 签到`, [step(putEcPlan, { id, status: 1 })])
      if (!succeeded(answer)) return new NotSent('签到发送失败！请重新扫码！')
      // also when the camera was closed meanwhile
      showToast('签到发送成功！')
      // Comes only after a successful answer, so the plan lists ask again for a status that has
      // really changed.
      refresh('refreshEcPlan')
      onDone()
    },
  })

/**
 * The keys are field names of both the plan and the form, and their order is the order of the
 * strips on the page.
 */
const photos = { ecPicBefore: '保养前： ', ecPicAfter: '保养后： ' } as const
type Photo = keyof typeof photos

/**
 * A photo is stored as a JSON list with one entry. When the picture is removed, the strip passes
 * an empty list, the url falls back to null, and the result is [{"url":null}].
 */
const writePhoto = (url: string | null = null) => JSON.stringify([{ url }])

/** Where a care plan is carried out: scan the code at the care point, do the work, report it. */
export function EcPlanDetail({ params: plan }: ScreenProps<'EcPlanDetail'>) {
  // Check point, content and methods belong to the list item, not to the plan. Until it is loaded,
  // or if it is not found, `item` is undefined and the rows show 暂无.
  const items = useRows('ecList', { ID$eq: plan.ecListId })
  const [item] = items.rows
  // a report that was sent before the check-in goes on from there, or the next one would wipe it out
  const form = useForm(
    putEcPlan,
    {
      id: plan.id,
      checkReport: plan.checkReport ?? '',
      ecPicAfter: plan.ecPicAfter ?? writePhoto(),
      ecPicBefore: plan.ecPicBefore ?? writePhoto(),
    },
    undefined,
    () => `${plan.equipmentName ?? ''} 保养报告`.trim(),
  )
  // Number makes 1 and '1' equal. A null status counts as 0, while an undefined one becomes NaN
  // and matches neither step, so no buttons appear.
  const status = Number(plan.status)
  // Needed because `plan.status` still says 0 after a check-in on this screen. The cancel button
  // reads it to name the status that the plan has by now.
  const [isCheckedIn, setCheckedIn] = useState(false)
  // who checks in and leaves the screen to do the work has still to report it
  const isDone = status === 1 && typeof plan.checkReport === 'string'
  const leave = useGoBack()
  useEditButton(() => navigate('PutEcPlan', plan))

  const report = async () => {
    const answer = await form.save(form.values, { checkReport: plan.checkReport })
    // Old pictures go only after the new report is stored, since until then the saved plan still
    // points to them. Each photo field is compared on its own, the plan's pictures against the
    // form's.
    if (succeeded(answer))
      for (const name of Object.keys(photos) as Photo[])
        deleteDroppedPictures(readPictures(plan[name]), readPictures(form.values[name]))
    return answer
  }
  // With status 0 the plan can be cancelled or reported. With status 1 and no report yet, only the
  // report button remains. With status 1 and a report there are no buttons, and text and photos
  // can no longer be changed.
  const buttons = !isDone && (status === 0 || status === 1) && (
    <>
      {status === 0 && (
        <ActionButton
          title="取消该计划"
          tone="danger"
          // his own check-in is nobody else's work
          act={() => deleteEcPlan({ ID$eq: plan.id }, { status: isCheckedIn ? 1 : 0, checkReport: plan.checkReport })}
          refreshes="refreshEcPlan"
          leave={leave}
          {...deletion}
        />
      )}
      <SaveButton title="提交报告" save={report} refreshes="refreshEcPlan" failure="发送失败，请重新发送！" />
    </>
  )
  return (
    <View style={styles.screen}>
      <ActionBand
        actions={[{ glyph: 'scan', label: '扫码签到', onPress: () => checkIn(plan, () => setCheckedIn(true)) }]}
      />
      <Page buttons={buttons}>
        <Missing {...items} />
        <InfoRow label="检查点位： ">{item?.checkPoint ?? '暂无'}</InfoRow>
        <InfoRow label="检查内容： ">{item?.checkItems ?? '暂无'}</InfoRow>
        <InfoRow label="检查方法： ">{item?.checkMethod ?? '暂无'}</InfoRow>
        <InfoRow label="修复方法： ">{item?.repairMethod ?? '暂无'}</InfoRow>
        {isDone ? (
          <InfoRow label="保养报告： ">{plan.checkReport}</InfoRow>
        ) : (
          <TextRow label="保养报告： " multiline {...form.text('checkReport')} />
        )}
        {(Object.keys(photos) as Photo[]).map(name => (
          <Row key={name} label={photos[name]} stacked>
            <PictureStrip
              pictures={readPictures(form.values[name])}
              onChange={isDone ? undefined : ([photo]) => form.set({ [name]: writePhoto(photo) })}
              folder="EC"
              max={1}
            />
          </Row>
        ))}
      </Page>
    </View>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1 } })
