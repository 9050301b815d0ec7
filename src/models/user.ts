import type { Id } from '../records/fields'
import { queryEmployee } from '../services/operations/people'
import { list, values } from './templates'

/** The models that a start needs: who uses this phone. */
export const user = {
  login: values<{ userId?: Id; plantId?: string }>({ userId: undefined, plantId: undefined }),
  myInfo: list('myInfoData', queryEmployee, {}, { quiet: true, pagesReplace: true }),
  token: {
    state: { isRequestingToken: false },
    reducers: {
      startRefreshing: () => ({ isRequestingToken: true }),
      endRefreshing: () => ({ isRequestingToken: false }),
      clear: () => ({ isRequestingToken: false }),
    },
    effects: {},
  },
  device: values({ deviceId: '' }),
}
