import { useRows } from '../../components/kit'
import { useSlice } from '../../models'

/** The user's own file as it is now, or until that is known as it was at the sign-in. */
export function useMe() {
  const { userId } = useSlice('login')
  const [before] = useSlice('myInfo').myInfoData
  const [now] = useRows('myInfo', { USER_ID$eq: userId }).rows
  return now ?? before
}
