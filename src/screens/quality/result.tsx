/*
 * Renders the form rows for what an inspection found: the verdict, the defects, the sample size
 * and the pictures. ResultRows spreads the binding that the caller's form gives for a field into
 * the matching row, while the pictures arrive as separate props, because their field is not part
 * of Result.
 */
import { PictureStrip } from '../../components/PictureStrip'
import { RadioRow, Row, TextRow, type Fields } from '../../components/kit'
import type { Draft } from '../../records/fields'
import { inspectionResults, type IncomingInspectionRow } from '../../records/quality'
import { readPictures, writePictures } from '../../services/pictures'

interface PicturesRowProps {
  label: string
  folder: 'IIS' | 'RDC' | 'SurfaceFlaw'
  /** The text that the record keeps. */
  value: string | null | undefined
  onChange: (text: string) => void
}

/**
 * The pictures travel as one text: readPictures turns it into the list for the strip, and a
 * changed list passes through writePictures before onChange gets it.
 */
export const PicturesRow = ({ label, folder, value, onChange }: PicturesRowProps) => (
  <Row label={label} stacked>
    <PictureStrip pictures={readPictures(value)} onChange={list => onChange(writePictures(list))} folder={folder} />
  </Row>
)

type Result = Pick<Draft<IncomingInspectionRow>, 'insResult' | 'ncDisc' | 'ncNb' | 'sampleSize'>

interface ResultRowsProps {
  form: Pick<Fields<Result>, 'text' | 'choice'>
  pictures: Omit<PicturesRowProps, 'label'>
}

/** What an inspection found, on a delivery as on a line. */
export const ResultRows = ({ form, pictures }: ResultRowsProps) => (
  <>
    <RadioRow
      label="检验结果： "
      choices={[1, 0].map(code => ({ label: inspectionResults[code], value: String(code) }))}
      {...form.choice('insResult')}
    />
    <TextRow label="缺陷描述： " {...form.text('ncDisc')} />
    <TextRow label="缺陷数量： " numeric {...form.text('ncNb')} />
    <TextRow label="样本数量： " numeric {...form.text('sampleSize')} />
    <PicturesRow label="上传图片： " {...pictures} />
  </>
)
