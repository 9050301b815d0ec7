import { useRows } from '../../components/kit'
import { useSlice } from '../../models'

/** The user's own file as it is now, or until that is known as it was at the sign-in; and how its loading goes. */
export function useMe() {
  const { userId } = useSlice('login')
  const [before] = useSlice('myInfo').myInfoData
  const file = useRows('myInfo', { USER_ID$eq: userId })
  return { me: file.rows.at(0) ?? before, file }
}
