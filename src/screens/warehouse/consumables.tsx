import { useState } from 'react'
import {
  act,
  Cell,
  InfoRow,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  step,
  TextRow,
  useFields,
  useFilter,
  WholeList,
} from '../../components/kit'
import { TabView } from '../../components/TabView'
import { useSlice } from '../../models'
import { labelOf } from '../../records/fields'
import { applicationStatuses, consumablesStatuses, type ConsumablesMovement } from '../../records/warehouse'
import { formatDate, yearStart } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { applyCs, queryCsFlowWithApplicator } from '../../services/operations/warehouse'
import { ToDeposit } from './deliveries'
import { Segments, short } from './shared'

const newestFirst = { GMT_CREAT$orderBy: 'DESC' } as const

const views = [
  { label: '新建', value: 0 },
  { label: '历史', value: 1 },
]

/** Anybody asks for consumables here, and finds the code with which they are fetched. */
export function CSApply({ params: place }: ScreenProps<'CSApply'>) {
  const [view, setView] = useState(0)
  const { userId } = useSlice('login')
  return (
    <>
      <Segments choices={views} value={view} onChange={setView} />
      {view === 0 ? (
        <NewApplication place={place} />
      ) : (
        <WholeList
          of="csFlow"
          query={() => ({
            GMT_CREAT$gt: yearStart(),
            APPLICATOR_ID$eq: userId,
            ...newestFirst,
            limit$last: 'limit 10',
          })}
        >
          {application => (
            <RecordCard>
              <Cell label="备件名称：">{application.materialName}</Cell>
              <Cell label="备件编号：">{application.materialNb}</Cell>
              <Cell label="申请日期：">{formatDate(application.gmtCreat)}</Cell>
              <Cell label="申请数量：">{application.amount}</Cell>
              <Cell label="申请状态：">{labelOf(applicationStatuses, application.status, '驳回')}</Cell>
              <Cell label="取货密钥：">{application.randomCode || '暂无'}</Cell>
            </RecordCard>
          )}
        </WholeList>
      )}
    </>
  )
}

function NewApplication({ place }: { place: ScreenProps<'CSApply'>['params'] }) {
  const { materialName, materialNb, currentInventory } = place
  const { userId } = useSlice('login')
  const form = useFields({ amount: '' })
  const { amount } = form.values
  const apply = () =>
    act(`${materialName} 申领 ${amount}`, [
      step(applyCs, { amount, materialName, materialNb, status: 6, applicatorId: userId }),
    ])
  return (
    <Page
      buttons={
        <SaveButton
          title="确认"
          disabled={!amount}
          save={apply}
          success="申请成功！"
          failure="申请失败，请重新提交！"
          leave={() => navigate('CSMgn')}
        />
      }
    >
      <InfoRow label="物料名称：">{materialName}</InfoRow>
      <InfoRow label="物料编码：">{materialNb}</InfoRow>
      <InfoRow label="当前库存：">{currentInventory || 0}</InfoRow>
      <TextRow label="申领数量：" numeric {...form.text('amount')} />
    </Page>
  )
}

const pages = [
  { key: 'deposit', title: '待存', render: () => <ToDeposit /> },
  { key: 'draw', title: '待取', render: () => <ToDraw /> },
  { key: 'flow', title: '流水', render: () => <Flow /> },
]

/** The desk of the consumables store. */
export const DeDrFl = () => <TabView pages={pages} />

const ToDraw = () => (
  <WholeList of={queryCsFlowWithApplicator} query={{ STATUS_ARR: [6, 7] }} reloadOn="refreshCs" empty="暂无申领">
    {application => (
      <RecordCard onPress={() => navigate('CSDrawConfirm', application)}>
        <Cell label="申请人">{application.realName}</Cell>
        <Cell label="申请日期">{formatDate(application.gmtCreat)}</Cell>
        <Cell label="物料名称">{application.materialName}</Cell>
        <Cell label="物料编号">{application.materialNb}</Cell>
        <Cell label="申请数量">{application.amount}</Cell>
      </RecordCard>
    )}
  </WholeList>
)

const kinds = [
  { label: '所有', value: 0 },
  { label: '已存', value: 2 },
  { label: '已退', value: 5 },
  { label: '已取', value: 9 },
]

function Flow() {
  const [kind, setKind] = useState(0)
  const filter = useFilter('csFlow')
  return (
    <>
      <Segments choices={kinds} value={kind} onChange={setKind} />
      <PagedList
        of="csFlow"
        rowHeight={100}
        query={{ ...newestFirst, ...(kind > 0 && { STATUS$eq: kind }) }}
        reloadOn="refreshCs"
        filter={filter}
        filterRows={
          <>
            <TextRow label="物料名称：" placeholder="请输入名字关键字" {...filter.text('MATERIAL_NAME$like')} />
            <TextRow label="物料编号：" {...filter.text('MATERIAL_NB$eq')} />
            <TextRow label="领取密钥：" autoCapitalize="none" autoCorrect={false} {...filter.text('RANDOM_CODE$eq')} />
          </>
        }
      >
        {movement => <MovementCard movement={movement} />}
      </PagedList>
    </>
  )
}

/** Deliveries and applications share a table; their status tells which it is. */
const MovementCard = ({ movement }: { movement: ConsumablesMovement }) => {
  const isDelivery = (movement.status ?? 0) < 6
  return (
    <RecordCard>
      <Cell label={isDelivery ? '供货厂商' : '————'}>{short(movement.supplier, 6) || '申领项'}</Cell>
      <Cell label={isDelivery ? '订单编号' : '领取密钥'}>{isDelivery ? movement.orderNb : movement.randomCode}</Cell>
      <Cell label="物料名称">{movement.materialName}</Cell>
      <Cell label="物料编号">{movement.materialNb}</Cell>
      <Cell label={isDelivery ? '操作步骤' : '申领步骤'}>
        {labelOf(consumablesStatuses, movement.status, '申请驳回')}
      </Cell>
      <Cell label={isDelivery ? '预存数量' : '申领数量'}>{isDelivery ? movement.recievedAmount : movement.amount}</Cell>
      <Cell label={isDelivery ? '操作人员' : '申领账号'}>{movement.creator}</Cell>
      <Cell label={isDelivery ? '到货日期' : '申领日期'}>{formatDate(movement.gmtCreat)}</Cell>
    </RecordCard>
  )
}
