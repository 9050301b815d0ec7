import { useEffect } from 'react'
import { dispatch, fetchList, getState, readRows, useList, useSlice } from '../../models'

/** The signed-in person's own record as the backend has it now, for what is stored under his name. */
export const readMe = async () => (await readRows('myInfo', { USER_ID$eq: getState().login.userId }))?.[0]

/** Keeps what is known when there is no network, or when somebody else has signed in meanwhile. */
const refresh = async () => {
  const { userId } = getState().login
  const me = await readMe()
  if (me && userId === getState().login.userId) dispatch({ type: 'myInfo/setState', payload: { dataSource: [me] } })
}

/**
 * The signed-in person's own record, which all screens share. Phones stay signed in for weeks: each screen that opens
 * asks whether he has got another position, department or superior by now.
 */
export function useMe() {
  const { userId } = useSlice('login')
  const { rows, busy, failed, reason } = useList('myInfo')
  const load = () => fetchList('myInfo', { USER_ID$eq: userId })
  useEffect(() => {
    const { myInfoData, busy: isAsked } = getState().myInfo
    if (!userId || isAsked) return
    void (myInfoData.length ? refresh() : fetchList('myInfo', { USER_ID$eq: userId }))
  }, [userId])
  return { me: rows.at(0), busy, failed, reason, load }
}
