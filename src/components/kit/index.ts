/**
 * What screens of records are made of. A regular list, its detail and its form:
 *
 *   export function CustomerMgn() {
 *     const filter = useFilter('customer')
 *     useAddButton(() => navigate('PutCustomer'))
 *     return (
 *       <PagedList
 *         of="customer"
 *         rowHeight={80}
 *         query={{ CUSTOMER_NAME$orderBy: 'ASC' }}
 *         reloadOn="refreshCustomer"
 *         filter={filter}
 *         filterRows={<TextRow label="客户名称" {...filter.text('CUSTOMER_NAME$like')} />}
 *       >
 *         {customer => (
 *           <RecordCard onPress={() => navigate('CustomerDetail', customer)}>
 *             <Cell label="客户名称">{customer.customerName}</Cell>
 *           </RecordCard>
 *         )}
 *       </PagedList>
 *     )
 *   }
 *
 *   export function CustomerDetail({ params }: ScreenProps<'CustomerDetail'>) {
 *     useEditButton(() => navigate('PutCustomer', params))
 *     return (
 *       <Page>
 *         <InfoRow label="客户名称">{params.customerName}</InfoRow>
 *       </Page>
 *     )
 *   }
 *
 *   export function PutCustomer({ params }: ScreenProps<'PutCustomer'>) {
 *     const form = useForm(putCustomer, { id: null, customerName: null }, params)
 *     const toList = () => navigate('CustomerMgn')
 *     return (
 *       <Page buttons={<SaveButton save={form.save} refreshes="refreshCustomer" leave={toList} />}>
 *         <TextRow label="客户名称" {...form.text('customerName')} />
 *       </Page>
 *     )
 *   }
 *
 * In src/app/routes each of them has its parameters and its row:
 *
 *   PutCustomer: Customer | undefined
 *   ...screens(() => import('../../screens/…'), { PutCustomer: { title: '编辑客户' } }),
 *
 * A new record is a table of its fields in src/records, and one line for each operation in src/services/operations, made
 * by `paged`, `save` and `remove` of services/api. The stand-in backend keeps it as soon as demo/tables names it. The
 * event by which its lists load again is named in src/services/events, a new area in src/app/routes/index, and the tile
 * that leads there in src/app/hubs/entries.ts. What a later step of an `act` stores is "其余内容" to the user until
 * saving/names has a word for it.
 *
 * `of` is a model by its name or any operation that reads rows, `of={queryYcq}`, for `useFilter` too; every list has
 * rows of its own. `useRows` asks the same way for whatever is not a list of cards:
 *
 *   const defects = useRows('ldr', { LINE_ID$eq: lineId }, 'refreshLdr')
 *   <Missing {...defects} empty="暂无数据" />
 *   {defects.rows.map(…)}
 *
 * Where one of them is chosen, `ChoiceRow` takes its name by `named`, and `PickRow` the whole record by `called`;
 * `people` and `toldApart` add something to a name that several have; `PersonRow` looks for somebody.
 *
 * Others work on the same record: `form.save` sends all of a new one, but of a stored one only what was touched here.
 * What belongs together goes through one `set`, and what a form works out by itself is given on top, also the items of
 * a batch: `form.save({ partArr: parts.items })`.
 *
 * A form or filter fills in a `TextRow` by `text`, with `numeric` for a number, a `RadioRow` by `choice` and a
 * `SwitchRow` by `flag`. What comes from elsewhere, such as a date or a scan (components/scan), is `set`:
 *
 *   <DateRow label="出生日期" value={form.values.birthday} onChange={day => form.set({ birthday: noonOf(day) })} />
 *
 *   const scan = async () => {
 *     const place = await scanCode('rawMaterial', { wrong: '请扫描原材料库位的二维码' })
 *     if (place) form.set({ materialNb: place.materialNb })
 *   }
 *   <OpenRow label="物料编号" chosen={form.values.materialNb} onPress={scan} />
 *
 * Whatever saves, books or deletes goes through `useSubmit`, as the buttons here do: it says what became of it, tells
 * the lists, and leaves only a screen that is still open. What cannot be taken back has a `question`, asked first. A
 * save that lacks something returns a text that says so, in place of an answer. A button that deletes stands in the
 * detail or the form, and leaves alone what is not as it is shown there any more; a new record does not show it:
 *
 *   <DeleteButton record={params} remove={removePbom} refreshes="refreshPrdBom" {...deletionInForm} />
 *
 * An inbox decides one case after the other and stays:
 *
 *   {leave => (
 *     <RecordCard>
 *       <Cell label="申请人">{leave.employeeName}</Cell>
 *       <ActionButton
 *         title="批准"
 *         act={() => putLeaveApplicationRecord({ id: leave.id, status: 2 }, { status: leave.status })}
 *         refreshes="refreshLeaveApplication"
 *       />
 *     </RecordCard>
 *   )}
 *
 * Colleagues decide at the same moment. So a decision says on what it rests: after the request come those fields of
 * the record that made the user decide, as he saw them. Has somebody else changed them, nothing is sent, and the lists
 * load again. What rests on other records as well says which fields of these `useRows` must be `unchanged`; rows that
 * no list here shows go through `unchanged` of the models:
 *
 *   const findings = useRows('iir', { RM_FLOW_ID$eq: delivery.id })
 *   const release = () => putRmFlow({ id, status: 1 }, { status: delivery.status }, findings.unchanged('insResult'))
 *
 * Of several requests the first one carries it. A form has to be opened anew after that. One that shows these lists goes
 * on instead, with a text of its own:
 *
 *   const save = async () => checkAgain(await form.save({}, rules.unchanged('data')), rules, '规则已有变动，请核对后重新提交')
 *
 * When an answer gets lost, nothing may be stored or counted twice, and what belongs together is finished together.
 * `form.save` sees to that for a record, `saveOnce` where a new one has no such form. Several requests, and amounts that a
 * stock gains or loses, are steps of one `act`. It has the name by which its user knows it, should he be asked long after:
 *
 *   const store = () =>
 *     act(
 *       `${materialName} ${amount}件 入库`,
 *       [
 *         step(putRmFlow, { id: delivery.id, status: 2 }),
 *         step(putSpare, { id, updateType: 1, updateAmount: amount },
 *           amountIn('spare', { ID$eq: id }, 'currentInventory', { called: '库存', by: amount })),
 *       ],
 *       { status: delivery.status },
 *     )
 *
 * The first step rests on what the user saw. It is the one that may be refused, such as taking from a stock: once it is
 * done, the others follow by themselves, also when he leaves the screen or closes the app. Where a step needs the id of
 * what an earlier one has stored, `savedBy(0)` stands for it. All else is read before: without an id a `put…` would
 * store a new record. Held up on the way, a step may come late. It is left out then, where a colleague has decided
 * otherwise:
 *
 *   ...onlyIf(still('employee', { ID$eq: id }, [file], 'positionLevel'), step(putEmployee, { id, positionLevel: 3 })),
 *
 * Amounts are added with `total` and worked out through `exact`, of records/fields: 33.3 and 66.6 make 99.9 there.
 *
 * Cards that several areas show stand in components/cards, people in `PersonBadge`, pictures in `PictureStrip` with
 * `readPictures` and `writePictures`, or `usePictures` where others add theirs to the same record. A screen that is
 * different puts something else in the place of one of these parts.
 */
export { AddFrom, AddLink, BatchItems } from './BatchItems'
export { ActionButton, DeleteButton, deletionInForm, SaveButton } from './buttons'
export { CardList, Empty, Failed, Missing } from './CardList'
export { called, Choices, LoadedChoices, named, people, toldApart } from './Choices'
export { ClockRow } from './ClockRow'
export { CodeLink, CodeMark } from './code'
export { DataTable, type Column } from './DataTable'
export { fieldsOf, useFields, useForm, useItems, type Fields } from './fields'
export { LineInfoRow, LinePickRow, LineRow, useLineName, useLines } from './lines'
export { Page, useAddButton, useEditButton } from './Page'
export { LoadMoreFooter, PagedList, useFilter, WholeList } from './PagedList'
export { Panel } from './Panel'
export { TypedMomentRow } from './TypedMomentRow'
export { PictureRow } from './PictureRow'
export { Chevron, ChoiceRow, DateRow, OpenRow, PanelRow, PersonRow, PickRow, SearchBar, SearchRow } from './pickers'
export { Cell, RecordCard } from './RecordCard'
export { InfoRow, keywordHint, MobileRow, RadioRow, Row, SwitchRow, TextRow } from './rows'
export { Heading, Section } from './Section'
export { act, savedBy, saveOnce, step } from '../saving/acts'
export { failureText, useSubmit } from '../saving/submit'
export { amountIn, onlyIf, type Step } from '../saving/truth'
export { still } from '../../models'
export { useLoad } from './useLoad'
export { readMe, useMe } from './useMe'
export { checkAgain, together, useRows, type Loading } from './useRows'
