import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Button } from '../../components/Button'
import { DatePicker } from '../../components/DatePicker'
import { Picture } from '../../components/Picture'
import { pickPictures } from '../../components/pickPictures'
import { OpenRow, Page, RadioRow, Row, SaveButton, TextRow, useFields } from '../../components/records'
import { getState } from '../../models'
import { choicesOf } from '../../records/fields'
import { genders, type EmployeeRecord } from '../../records/people'
import { formatDate, toDate } from '../../services/dates'
import { succeeded } from '../../services/families'
import { navigate, type ScreenProps } from '../../services/navigation'
import { deleteOssFile } from '../../services/objectStore'
import { putMyInfo } from '../../services/operations/people'
import { storePicture } from '../../services/pictures'
import { showToast } from '../../services/toast'

type Own = Pick<EmployeeRecord, 'id' | 'gender' | 'birthday' | 'headImgUrl' | 'mobile'>

/** What people may change in their own record. */
export function EditMyInfo({ params }: ScreenProps<'EditMyInfo'>) {
  const { values, set, choice, text } = useFields<Own>(
    { id: null, gender: null, birthday: null, headImgUrl: null, mobile: null },
    params,
  )
  const [isPicking, setIsPicking] = useState(false)
  const [isChanging, setIsChanging] = useState(false)
  const { birthday, headImgUrl } = values

  // saving has to wait for it: the record would keep the earlier picture
  const change = async () => {
    setIsChanging(true)
    const [file] = await pickPictures()
    const picture = file && (await storePicture(file, String(getState().login.plantId ?? ''), 'Employee'))
    setIsChanging(false)
    if (picture) set({ headImgUrl: picture })
    else if (file) showToast('图片上传失败，请重新尝试')
  }
  const save = async () => {
    const answer = await putMyInfo({ ...values, birthday: birthday ? toDate(birthday).toISOString() : null })
    // until now the stored record still showed it
    if (succeeded(answer) && params?.headImgUrl && params.headImgUrl !== headImgUrl)
      void deleteOssFile(params.headImgUrl)
    return answer
  }

  return (
    <Page
      buttons={
        isChanging ? (
          <Button title="正在更新头像" disabled onPress={() => {}} />
        ) : (
          <SaveButton save={save} refreshes="refreshEmployee" leave={() => navigate('Private')} />
        )
      }
    >
      <Row label="我的头像">
        <View style={styles.head}>
          <Picture reference={headImgUrl} size={100} icon="user" />
          <Button title={headImgUrl ? '更新头像' : '上传头像'} tone="plain" onPress={change} />
        </View>
      </Row>
      <RadioRow label="性别" choices={choicesOf(genders)} {...choice('gender')} />
      <TextRow label="电话号码" {...text('mobile')} />
      <OpenRow label="出生日期" chosen={formatDate(birthday)} onPress={() => setIsPicking(true)} />
      <DatePicker
        visible={isPicking}
        mode="date"
        value={birthday ? toDate(birthday) : undefined}
        onPick={date => set({ birthday: date.getTime() })}
        onClose={() => setIsPicking(false)}
      />
    </Page>
  )
}

const styles = StyleSheet.create({ head: { alignItems: 'center', gap: 8, paddingVertical: 8 } })
