/*
 * Screens for the products that a production line makes, with their order, unit and timings. The
 * list passes the tapped row to the detail page, which passes it on to PutPli; the add button
 * opens the same form without a row. Saving and deleting name refreshPli, the event on which the
 * list reloads.
 */
import {
  Cell,
  DeleteButton,
  InfoRow,
  keywordHint,
  LineInfoRow,
  LinePickRow,
  LineRow,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  SwitchRow,
  TextRow,
  useAddButton,
  useEditButton,
  useFilter,
  useForm,
  useLineName,
} from '../../components/kit'
import { productLineStatuses, type ProductLineRecord } from '../../records/production'
import { goBack, navigate, type ScreenProps } from '../../services/navigation'
import { putProductLineInfo, removeProductLineInfo } from '../../services/operations/production'

export function ProductLineInfo() {
  // Resolves the downstream consumer as well as the line itself: both ids refer to lines, which is
  // why the consumer filter is a line row too.
  const lineName = useLineName()
  const filter = useFilter('productLineInfo')
  useAddButton(() => navigate('PutPli'))
  return (
    <PagedList
      of="productLineInfo"
      rowHeight={60}
      query={{ LINE_ID$orderBy: 'ASC' }}
      reloadOn="refreshPli"
      filter={filter}
      filterRows={
        <>
          <LineRow label="产线名称： " {...filter.choice('LINE_ID$eq')} />
          <TextRow label="产品编号： " placeholder={keywordHint} {...filter.text('MATERIAL_NB$eq')} />
          <LineRow label="下游客户： " {...filter.choice('CONSUMER_ID$eq')} />
        </>
      }
    >
      {product => (
        <RecordCard onPress={() => navigate('PliDetail', product)}>
          <Cell label="产线名称">{lineName(product.lineId)}</Cell>
          <Cell label="下游客户">{lineName(product.consumerId)}</Cell>
          <Cell label="产品名称">{product.materialName}</Cell>
          <Cell label="产品料号">{product.materialNb}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

export function PliDetail({ params: product }: ScreenProps<'PliDetail'>) {
  useEditButton(() => navigate('PutPli', product))
  // The status is compared as text, so the number 0 and the text "0" both pick entry 0. Anything
  // else, a missing status included, picks entry 1, in keeping with the form's default of 1.
  return (
    <Page buttons={<DeleteButton record={product} remove={removeProductLineInfo} refreshes="refreshPli" />}>
      <LineInfoRow id={product.lineId} />
      <InfoRow label="产品名称">{product.materialName}</InfoRow>
      <InfoRow label="产品编号">{product.materialNb}</InfoRow>
      <InfoRow label="可用状态">{productLineStatuses[String(product.status) === '0' ? 0 : 1]}</InfoRow>
      <InfoRow label="排产顺序">{product.mpsOrder}</InfoRow>
      <InfoRow label="计量单位">{product.unit}</InfoRow>
      <InfoRow label="循环时间" unit="秒">
        {product.ct}
      </InfoRow>
      <InfoRow label="制程周期" unit="分钟">
        {product.fglt}
      </InfoRow>
      <InfoRow label="启动时长" unit="分钟">
        {product.setUpTime}
      </InfoRow>
    </Page>
  )
}

export function PutPli({ params }: ScreenProps<'PutPli'>) {
  // Units differ between the timings: ct is entered in seconds, fglt and setUpTime in minutes. A
  // set-up of a quarter of an hour is therefore 15, while a cycle of the same length is 900.
  const form = useForm(
    putProductLineInfo,
    {
      id: null,
      consumerId: null,
      lineId: null,
      lineName: null,
      materialNb: null,
      materialName: null,
      status: 1,
      mpsOrder: null,
      unit: null,
      ct: null,
      fglt: null,
      setUpTime: null,
    },
    params,
  )
  // With an id, saving leads to a detail page opened with the form's values, so it shows what was
  // just entered and not the old row. Without one there is no such record to show, and the screen
  // goes back. Picking a line sets its id and name in one call to keep the two in step; for the
  // consumer just the id is kept.
  return (
    <Page
      buttons={
        <SaveButton
          save={form.save}
          refreshes="refreshPli"
          success="保存成功！"
          leave={() => (form.values.id ? navigate('PliDetail', form.values as ProductLineRecord) : goBack())}
        />
      }
    >
      <LinePickRow
        label="产线名称"
        value={form.values.lineId}
        onChange={(lineId, lineName) => form.set({ lineId, lineName })}
        closes
      />
      <LinePickRow label="下游客户" title="下游客户： " {...form.choice('consumerId')} closes />
      <TextRow label="产品名称" {...form.text('materialName')} />
      <TextRow label="产品编号" {...form.text('materialNb')} />
      <TextRow label="计量单位(必须与对应库存单位一致)" {...form.text('unit')} />
      <TextRow label="循环时间（秒）" numeric {...form.text('ct')} />
      <TextRow label="排产顺序" numeric placeholder="请输入阿拉伯数字" {...form.text('mpsOrder')} />
      <TextRow label="制程周期（分钟）" numeric {...form.text('fglt')} />
      <TextRow label="启动时长（分钟）" numeric {...form.text('setUpTime')} />
      <SwitchRow label="使用状态" {...form.flag('status', 1)} />
    </Page>
  )
}
