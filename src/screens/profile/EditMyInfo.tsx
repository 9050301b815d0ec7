import { DateRow, Page, PictureRow, RadioRow, SaveButton, TextRow, useFields } from '../../components/kit'
import { choicesOf } from '../../records/fields'
import { genders } from '../../records/people'
import { succeeded } from '../../services/api'
import { toDate } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putMyInfo } from '../../services/operations/people'
import { deleteDroppedPictures, readPictures } from '../../services/pictures'

/** What people may change in their own record. */
export function EditMyInfo({ params }: ScreenProps<'EditMyInfo'>) {
  const { values, set, choice, text } = useFields(
    { id: null, gender: null, birthday: null, headImgUrl: null, mobile: null },
    params,
  )
  const { birthday, headImgUrl } = values
  const save = async () => {
    const answer = await putMyInfo({ ...values, birthday: birthday ? toDate(birthday).toISOString() : null })
    if (succeeded(answer)) deleteDroppedPictures(readPictures(params?.headImgUrl), readPictures(headImgUrl))
    return answer
  }
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshEmployee" leave={() => navigate('Private')} />}>
      <PictureRow
        label="我的头像"
        noun="头像"
        icon="user"
        folder="Employee"
        value={headImgUrl}
        onChange={picture => set({ headImgUrl: picture })}
      />
      <RadioRow label="性别" choices={choicesOf(genders)} {...choice('gender')} />
      <TextRow label="电话号码" {...text('mobile')} />
      <DateRow label="出生日期" value={birthday} onPick={day => set({ birthday: day.getTime() })} />
    </Page>
  )
}
