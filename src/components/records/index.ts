/**
 * What screens of records are made of. A regular list, its detail and its form:
 *
 *   export function CustomerMgn() {
 *     const filter = useFilter('customer')
 *     useAddButton(() => navigate('PutCustomer'))
 *     return (
 *       <PagedList
 *         model="customer"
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
 *       <Page buttons={<DeleteButton id={params.id} remove={removeCustomer} refreshes="refreshCustomer" />}>
 *         <InfoRow label="客户名称">{params.customerName}</InfoRow>
 *       </Page>
 *     )
 *   }
 *
 *   export function PutCustomer({ params }: ScreenProps<'PutCustomer'>) {
 *     const form = useFields({ id: null, customerName: null }, params)
 *     const save = () => putCustomer(form.values)
 *     return (
 *       <Page buttons={<SaveButton save={save} refreshes="refreshCustomer" leave={() => navigate('CustomerMgn')} />}>
 *         <TextRow label="客户名称" {...form.text('customerName')} />
 *       </Page>
 *     )
 *   }
 *
 * In src/app/routes each of them has its parameters, in the place of `Unbuilt`, and its row:
 *
 *   PutCustomer: Customer | undefined
 *   PutCustomer: { title: '编辑客户', screen: () => import('../../screens/…').then(m => m.PutCustomer) },
 *
 * A screen that is different puts something else in the place of one of these parts.
 */
export { AddFrom, AddLink, BatchItems } from './BatchItems'
export { conclude, DeleteButton, deletionInForm, SaveButton } from './buttons'
export { CardList, Empty, Failed } from './CardList'
export { Choices, named, useRows } from './Choices'
export { CodeLink, CodeMark } from './code'
export { fieldsOf, useFields, useItems, type Fields } from './fields'
export { LinePickRow, LineRow, useLineName, useLines } from './lines'
export { Page, useAddButton, useEditButton } from './Page'
export { LoadMoreFooter, PagedList, useFilter, WholeList } from './PagedList'
export { Panel } from './Panel'
export { ChoiceRow, DateRow, Onward, OpenRow, PanelRow, PickRow, SearchRow } from './pickers'
export { Cell, RecordCard } from './RecordCard'
export { InfoRow, keywordHint, RadioRow, Row, SwitchRow, TextRow } from './rows'
export { Heading, Section } from './Section'
