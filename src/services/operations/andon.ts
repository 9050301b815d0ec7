import type { AndonCategory, AndonHandling, AndonRecord, AndonResponder } from '../../records/andon'
import { paged, plain, remove, save } from '../families'

export const queryAndon = paged<AndonRecord>('/andon/andon')
export const queryAndonMap = plain<AndonRecord>('/andon/andon/map')
export const putAndon = save<AndonRecord>('/andon/andon')
export const queryAndonResp = paged<AndonResponder>('/andon/andonResponder')
export const putAndonResp = save<AndonResponder>('/andon/andonResponder')
export const queryAndonDetail = paged<AndonHandling>('/andon/andonDetail')
export const queryAndonDetailMap = plain<AndonHandling>('/andon/andonDetail/map')
export const queryAndonCat = paged<AndonCategory>('/andon/andonCategory')
export const putAndonCat = save<AndonCategory>('/andon/andonCategory')
export const deleteAndonCat = remove<AndonCategory>('/andon/andonCategory')
export const putAndonDetail = save<AndonHandling>('/andon/andonDetail')
