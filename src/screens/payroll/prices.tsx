/*
 * Edits what a part pays at a station, with one form for a new price and for an existing one.
 * Stored prices are cents while the fields show yuan, so amounts are converted once on opening and
 * once on saving. A save names the refresh that the price list listens to.
 */
import { called, LinePickRow, Page, SaveButton, SearchRow, TextRow, useForm } from '../../components/kit'
import type { PieceRate } from '../../records/payroll'
import type { ScreenProps } from '../../services/navigation'
import { queryProductLineInfo } from '../../services/operations/production'
import { putPerformanceWage } from '../../services/operations/talent'
import { centsOf, yuan } from './pay'

/** What a part pays at one station: for each piece, and for each hour. */
function PriceForm({ item }: { item?: PieceRate }) {
  // An existing price of 1250 cents opens as 12.5, and a missing one as 0. Without an item the
  // last argument is undefined, and the form has only the nulls to start from.
  const form = useForm(
    putPerformanceWage,
    {
      id: null,
      lineId: null,
      lineName: null,
      opName: null,
      productName: null,
      productId: null,
      piecePrice: null,
      hourPrice: null,
    },
    item && { ...item, piecePrice: yuan(item.piecePrice), hourPrice: yuan(item.hourPrice) },
  )
  const { lineId, productName } = form.values
  // Saving converts just the prices found among the changes: typing 12.5 for a piece gives
  // piecePrice 1250 and leaves hourPrice out. If one of them is no number, centsOf returns
  // undefined for both. Picking a part sets its name and number together, so the two stay those of
  // one product; its search is narrowed to a line only once a line is chosen.
  return (
    <Page
      buttons={
        <SaveButton
          save={() => form.save(centsOf(['piecePrice', 'hourPrice'], form.changes))}
          success="保存成功！"
          refreshes="refreshPerformanceWage"
        />
      }
    >
      <LinePickRow label="所属产线" value={lineId} onChange={(id, name) => form.set({ lineId: id, lineName: name })} />
      <SearchRow
        label="部件名称"
        chosen={productName}
        placeholder="科目名称关键字"
        search={name => queryProductLineInfo({ MATERIAL_NAME$like: name, ...(lineId ? { LINE_ID$eq: lineId } : {}) })}
        choices={rows => called(rows, product => product.materialName)}
        onChange={({ materialName, materialNb }) => form.set({ productName: materialName, productId: materialNb })}
      />
      <TextRow label="工位名称" {...form.text('opName')} />
      <TextRow numeric label="单件价格 ¥ (小数点后2位)" {...form.text('piecePrice')} />
      <TextRow numeric label="小时价格 ¥ (小数点后2位)" {...form.text('hourPrice')} />
    </Page>
  )
}

export const NewPerformanceWage = () => <PriceForm />
/**
 * The parameters are the list's own row, with prices still in cents; PriceForm does the
 * conversion.
 */
export const EditPerformanceWage = ({ params }: ScreenProps<'EditPerformanceWage'>) => <PriceForm item={params} />
