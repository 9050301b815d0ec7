import type { AndonCategory, AndonHandling, AndonRecord, AndonResponder } from '../../records/andon'
import { grouped, paged, remove, save } from '../api'

export const queryAndon = paged<AndonRecord>('/andon/andon')
export const queryAndonMap = grouped<AndonRecord>('/andon/andon/map')
export const putAndon = save<AndonRecord>('/andon/andon')
export const queryAndonResp = paged<AndonResponder>('/andon/andonResponder')
/** `stationArr` is the JSON text of station names: one record is made for each. */
export const putAndonResp = save<AndonResponder, { stationArr?: string }>('/andon/andonResponder')
export const queryAndonDetail = paged<AndonHandling>('/andon/andonDetail')
export const queryAndonDetailMap = grouped<AndonHandling>('/andon/andonDetail/map')
export const queryAndonCat = paged<AndonCategory>('/andon/andonCategory')
export const putAndonCat = save<AndonCategory>('/andon/andonCategory')
export const deleteAndonCat = remove<AndonCategory>('/andon/andonCategory')
export const putAndonDetail = save<AndonHandling>('/andon/andonDetail')
