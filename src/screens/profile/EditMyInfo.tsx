import { DateRow, MobileRow, Page, PictureRow, RadioRow, SaveButton, useForm } from '../../components/kit'
import { choicesOf } from '../../records/fields'
import { genders } from '../../records/people'
import { succeeded } from '../../services/api'
import { noonOf } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putMyInfo } from '../../services/operations/people'
import { deleteDroppedPictures, readPictures } from '../../services/pictures'

/** What people may change in their own record. */
export function EditMyInfo({ params }: ScreenProps<'EditMyInfo'>) {
  const form = useForm(putMyInfo, { id: null, gender: null, birthday: null, headImgUrl: null, mobile: null }, params)
  const { birthday, headImgUrl } = form.values
  const save = async () => {
    // nobody makes a file of his own
    const answer = params?.id ? await form.save() : undefined
    if (succeeded(answer)) deleteDroppedPictures(readPictures(params?.headImgUrl), readPictures(headImgUrl))
    return answer
  }
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshEmployee" leave={() => navigate('Private')} />}>
      <PictureRow label="我的头像" noun="头像" icon="user" folder="Employee" {...form.choice('headImgUrl')} />
      <RadioRow label="性别" choices={choicesOf(genders)} {...form.choice('gender')} />
      <MobileRow label="电话号码" {...form.text('mobile')} />
      <DateRow label="出生日期" value={birthday} onChange={day => form.set({ birthday: noonOf(day) })} />
    </Page>
  )
}
