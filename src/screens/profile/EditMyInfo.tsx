import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { ImagePickerButton } from '../../components/ImagePickerButton'
import { Picture } from '../../components/Picture'
import { DateRow, Page, RadioRow, Row, SaveButton, TextRow, useFields } from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { useUploads } from '../../components/uploads'
import { choicesOf } from '../../records/fields'
import { genders } from '../../records/people'
import { succeeded } from '../../services/api'
import { toDate } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { deleteOssFile } from '../../services/objectStore'
import { putMyInfo } from '../../services/operations/people'

/** What people may change in their own record. */
export function EditMyInfo({ params }: ScreenProps<'EditMyInfo'>) {
  const { values, set, choice, text } = useFields(
    { id: null, gender: null, birthday: null, headImgUrl: null, mobile: null },
    params,
  )
  const { isUploading, upload } = useUploads()
  const { birthday, headImgUrl } = values

  const replace = async (path: string, name: string) => {
    const picture = await upload({ path, name }, 'Employee')
    if (picture) set({ headImgUrl: picture })
  }
  const save = async () => {
    const answer = await putMyInfo({ ...values, birthday: birthday ? toDate(birthday).toISOString() : null })
    // until now the stored record still showed it
    if (succeeded(answer) && params?.headImgUrl && params.headImgUrl !== headImgUrl)
      void deleteOssFile(params.headImgUrl)
    return answer
  }

  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshEmployee" leave={() => navigate('Private')} />}>
      <Row label="我的头像">
        {headImgUrl && <ImagePickerButton caption="更新头像" onFileUpload={replace} style={styles.update} />}
        <View style={styles.head}>
          {headImgUrl ? (
            <Picture reference={headImgUrl} size={120} icon="user" />
          ) : (
            <ImagePickerButton caption="上传头像" onFileUpload={replace} />
          )}
          {isUploading && <ActivityIndicator color={colors.blue} style={StyleSheet.absoluteFill} />}
        </View>
      </Row>
      <RadioRow label="性别" choices={choicesOf(genders)} {...choice('gender')} />
      <TextRow label="电话号码" {...text('mobile')} />
      <DateRow label="出生日期" value={birthday} onPick={day => set({ birthday: day.getTime() })} />
    </Page>
  )
}

const styles = StyleSheet.create({
  update: { marginRight: sizes.edge },
  head: {
    width: 120,
    height: 120,
    marginVertical: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.page,
  },
})
