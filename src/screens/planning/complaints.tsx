/*
 * Lists customer complaints, records new ones and moves a recorded one to another status. The list
 * hands the whole row to the detail screen, which shows it as it came and does not read it again.
 * Adding, changing the status and deleting share one set of outcome options, whose refresh name is
 * the one the list reloads on. After a status change the detail screen is left, so the user is
 * back at the list.
 */
import { useState } from 'react'
import {
  Cell,
  DeleteButton,
  InfoRow,
  OpenRow,
  Page,
  PagedList,
  Panel,
  PanelRow,
  PersonRow,
  RadioRow,
  RecordCard,
  SaveButton,
  Section,
  TextRow,
  useAddButton,
  useFilter,
  useForm,
  useSubmit,
} from '../../components/kit'
import { RadioGroup } from '../../components/RadioGroup'
import { choicesOf, labelOf } from '../../records/fields'
import { complaintStatusChoices, complaintStatuses, complaintTypes } from '../../records/planning'
import { goBack, navigate, type ScreenProps } from '../../services/navigation'
import { deleteCustomerComplaint, putCustomerComplaint } from '../../services/operations/planning'

/**
 * Card colours by status. Any other status finds no entry and gets no colour. The list turns a
 * missing status into -1 first, because Number(null) would be 0 and colour it pink.
 */
const colors: Record<number, string> = { 0: 'pink', 1: 'yellow' }

/** People know the types by their numbers as well. */
const typeText = (type: number | string | null | undefined) =>
  [type, labelOf(complaintTypes, type)].filter(Boolean).join(' ')

/**
 * The refresh name must stay equal to the reloadOn of the list below, or the list keeps showing
 * old rows after a save. The const assertion keeps it a literal type instead of a plain string.
 */
const outcome = { refreshes: 'refreshCusComplaint', failure: '保存失败，请检查网络！' } as const

export function CustomerComplaint() {
  // One filter object serves both the list and its filter rows. Its keys are a column and an
  // operator, such as $like for part of a name and $eq for an exact choice.
  const filter = useFilter('customerComplaint')
  useAddButton(() => navigate('NewCusComplaint'))
  return (
    <PagedList
      of="customerComplaint"
      rowHeight={80}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshCusComplaint"
      filter={filter}
      filterRows={
        <>
          <TextRow label="客户名称" {...filter.text('CUSTOMER_NAME$like')} />
          <RadioRow label="客诉类别" choices={choicesOf(complaintTypes)} {...filter.choice('CC_TYPE$eq')} />
          <RadioRow label="状态" choices={choicesOf(complaintStatuses)} {...filter.choice('STATUS$eq')} />
        </>
      }
    >
      {complaint => (
        <RecordCard
          color={colors[Number(complaint.status ?? -1)]}
          onPress={() => navigate('CusComplaintDetail', complaint)}
        >
          <Cell label="客户名称">{complaint.customerName}</Cell>
          <Cell label="投诉类别">{labelOf(complaintTypes, complaint.ccType, complaintTypes[4])}</Cell>
          <Cell label="投诉主题">{complaint.ccTitle}</Cell>
          <Cell label="责任跟进">{complaint.responder}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

export function NewCusComplaint() {
  // A new complaint starts with status 0, which the list shows in pink; the form has no row for
  // it. Name and id of the person responsible are set in one call, so they belong to the same
  // person.
  const form = useForm(putCustomerComplaint, {
    customerName: null,
    responder: null,
    responderId: null,
    orderNb: null,
    ccType: null,
    ccTitle: null,
    ccDics: null,
    ccClaim: null,
    status: 0,
  })
  return (
    <Page buttons={<SaveButton save={form.save} {...outcome} />}>
      <TextRow label="客户名称" {...form.text('customerName')} />
      <TextRow label="订单编号" {...form.text('orderNb')} />
      <PanelRow label="客诉类别" chosen={typeText(form.values.ccType)}>
        {() => <RadioGroup choices={choicesOf(complaintTypes)} {...form.choice('ccType')} />}
      </PanelRow>
      <TextRow label="客诉标题" {...form.text('ccTitle')} />
      <TextRow label="客诉描述" multiline {...form.text('ccDics')} />
      <TextRow label="索赔金额(元)" numeric {...form.text('ccClaim')} />
      <PersonRow
        label="责任人"
        placeholder="科目名称关键字"
        chosen={form.values.responder}
        onChange={({ realName, userId }) => form.set({ responder: realName, responderId: userId })}
      />
    </Page>
  )
}

export function CusComplaintDetail({ params: complaint }: ScreenProps<'CusComplaintDetail'>) {
  const submit = useSubmit()
  const [open, setOpen] = useState(false)
  // Starts undefined rather than with the stored status, so confirming without a choice can be
  // told apart. The choice outlives closing the panel and is still there when it opens again.
  const [status, setStatus] = useState<number>()
  const { id } = complaint
  const save = async () => {
    // Without a choice the panel stays open, and submit gets a message instead of a request. With
    // one, the panel closes before the request goes out.
    if (status !== undefined) setOpen(false)
    // Sends just the id and the new status, so the other fields are not part of the change. The
    // status this screen was opened with goes along as the second argument.
    await submit(
      () => (status === undefined ? '请选择状态' : putCustomerComplaint({ id, status }, { status: complaint.status })),
      {
        ...outcome,
        leave: goBack,
      },
    )
  }
  return (
    <Page buttons={<DeleteButton record={complaint} remove={deleteCustomerComplaint} {...outcome} />}>
      <InfoRow label="客户名称">{complaint.customerName}</InfoRow>
      <InfoRow label="订单编号">{complaint.orderNb}</InfoRow>
      <InfoRow label="客诉类别">{typeText(complaint.ccType)}</InfoRow>
      <InfoRow label="客诉主题">{complaint.ccTitle}</InfoRow>
      <InfoRow label="客诉描述">{complaint.ccDics}</InfoRow>
      <InfoRow label="索赔金额">{complaint.ccClaim ?? ''} 元</InfoRow>
      <InfoRow label="责任人">{complaint.responder}</InfoRow>
      <OpenRow
        label="状态"
        chosen={labelOf(complaintStatuses, complaint.status, complaintStatuses[2])}
        onPress={() => setOpen(true)}
      />
      <Panel visible={open} onClose={() => setOpen(false)} onConfirm={() => void save()}>
        <Section title="状态">
          <RadioGroup choices={choicesOf(complaintStatusChoices)} value={status} onChange={setStatus} />
        </Section>
      </Panel>
    </Page>
  )
}
