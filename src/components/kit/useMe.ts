import { useEffect } from 'react'
import { fetchList, getState, readRows, useList, useSlice } from '../../models'

/** The signed-in person's own record as the backend has it now, for what is stored under his name. */
export const readMe = async () => (await readRows('myInfo', { USER_ID$eq: getState().login.userId }))?.[0]

/** The signed-in person's own record, which all screens share; one that could not be read is asked for again. */
export function useMe() {
  const { userId } = useSlice('login')
  const { rows, busy, failed } = useList('myInfo')
  const load = () => fetchList('myInfo', { USER_ID$eq: userId })
  useEffect(() => {
    const { myInfoData, busy: isAsked } = getState().myInfo
    if (userId && !myInfoData.length && !isAsked) void fetchList('myInfo', { USER_ID$eq: userId })
  }, [userId])
  return { me: rows.at(0), busy, failed, load }
}
