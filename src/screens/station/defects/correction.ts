import { step } from '../../../components/saving/acts'
import { exact, numberOf } from '../../../records/fields'
import type { BomChildRow } from '../../../records/production'
import type { LineDefectRecord } from '../../../records/quality'
import { putLdr, putScrap } from '../../../services/operations/quality'
import { bookFed, bookStocked, countPiece } from '../consumption'

/** A part of a defective piece, as whoever takes it apart has found it. */
export interface Part {
  bom: BomChildRow
  isTicked: boolean
  /** As typed; it never says more than the piece contains. */
  scrap: string
  remain: number
}

const contained = ({ childAmount }: BomChildRow) => numberOf(childAmount) ?? 0

export const partOf = (bom: BomChildRow): Part => ({
  bom,
  isTicked: false,
  scrap: String(contained(bom)),
  remain: contained(bom),
})

export const flip = (part: Part): Part => (part.isTicked ? partOf(part.bom) : { ...part, isTicked: true, remain: 0 })

/** What is no amount leaves the field as it was. */
export const typeScrap = (part: Part, text: string): Part => {
  const typed = text ? numberOf(text) : 0
  if (typed === undefined || typed < 0) return part
  const whole = contained(part.bom)
  return { ...part, scrap: typed > whole ? String(whole) : text, remain: Math.max(0, exact(whole - typed)) }
}

export interface Report {
  dealResult: number | null
  defectDisc: string | null
  parts: Part[]
}

const scrapOf = ({ scrap }: Part) => numberOf(scrap) ?? 0
const isRaw = ({ defectCat }: LineDefectRecord) => Number(defectCat) === 1

/** The material that goes back into the books of the train's deliveries or of the stock beside the line. */
export const correctionOf = (defect: LineDefectRecord, { parts }: Report) => {
  const isPull = Number(defect.isPull) === 1
  if (isRaw(defect)) {
    const { materialNb, lfSiteSn } = defect
    const items = [{ materialNb, updateAmount: numberOf(defect.defectAmount) ?? 0, lfSiteSn }]
    return { isFed: isPull, items }
  }
  const items = parts
    .filter(({ bom, isTicked }) => Number(bom.isChildMake) !== 1 && (isPull || isTicked))
    .map(part => ({
      materialNb: part.bom.childNb,
      updateAmount: isPull ? part.remain : scrapOf(part),
      lfSiteSn: part.bom.lfSiteSn,
    }))
    .filter(({ updateAmount }) => updateAmount !== 0)
  return { isFed: !isPull, items }
}

export const scrapRowsOf = (defect: LineDefectRecord, { dealResult, parts }: Report) => {
  const { defectType } = defect
  const row = (material: Pick<BomChildRow, 'childName' | 'childNb' | 'childBomCost'>, scrapAmount: number) => ({
    materialName: material.childName,
    materialNb: material.childNb,
    scrapAmount,
    scrapCash: exact((scrapAmount * (numberOf(material.childBomCost) ?? 0)) / 10),
    defectType,
  })
  if (!isRaw(defect))
    return parts.filter(part => part.isTicked && scrapOf(part)).map(part => row(part.bom, scrapOf(part)))
  const { materialName: childName, materialNb: childNb, bomCost: childBomCost } = defect
  const isScrapped = dealResult === 2 || dealResult === 3
  return isScrapped ? [row({ childName, childNb, childBomCost }, numberOf(defect.defectAmount) ?? 0)] : []
}

/** Closes a defect, which takes it out of the queue, and then books what became of the piece. */
export const stepsFor = (defect: LineDefectRecord, report: Report) => {
  const { id, mpsId, lineId } = defect
  const { dealResult, defectDisc } = report
  const { isFed, items } = correctionOf(defect, report)
  const corrections = [
    // a repaired piece is still a finished one; an old record does not say which plan it counts in
    ...(!isRaw(defect) && dealResult !== 1 && mpsId ? [countPiece({ ...defect, id: mpsId }, -1)] : []),
    isFed ? bookFed(mpsId, items) : bookStocked(lineId, items),
  ]
  return [
    step(putLdr, { id, status: 1, dealResult, defectDisc }),
    // the plan may be gone by now: that holds up nobody
    ...corrections.map(each => each && { ...each, refusal: '' }),
    step(putScrap, { lineId, jsonString: JSON.stringify(scrapRowsOf(defect, report)) }),
  ]
}
