/*
 * Lists suppliers, shows one in detail, and adds or edits them through a single form. The supplier
 * record travels as route params from the list to the detail page and from there to the form, so
 * neither page loads it again. A save raises refreshSupplier, which the list listens to, and then
 * leads back to that list.
 */
import { Button } from '../../components/Button'
import { ContactCard } from '../../components/cards/ContactCard'
import { HeaderButton, useHeader } from '../../components/Header'
import { InfoRow, Page, PagedList, SaveButton, TextRow, useEditButton, useForm } from '../../components/kit'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putSupplier } from '../../services/operations/purchasing'

export function SupplierMgn() {
  // Adding opens the form without a record; the edit button of the detail page opens the same form
  // with one.
  useHeader({ right: <HeaderButton label="添加" onPress={() => navigate('PutSupplier')} /> })
  return (
    <PagedList of="supplier" rowHeight={100} reloadOn="refreshSupplier">
      {supplier => (
        <ContactCard
          company={supplier.supplierName}
          person={supplier.salesman}
          mobile={supplier.saleMobile}
          email={supplier.saleEmail}
          address={supplier.supplierAddress}
          onPress={() => navigate('SupplierDetail', supplier)}
        />
      )}
    </PagedList>
  )
}

export function SupplierDetail({ params: supplier }: ScreenProps<'SupplierDetail'>) {
  // The id is renamed because it goes to the PutQcccd form as supplierId, where a plain id would
  // not tell whose it is. With the name beside it, that form is opened for this supplier.
  const { id: supplierId, supplierName } = supplier
  // Passes the full record and not just the id, because the form takes its starting values from
  // the params.
  useEditButton(() => navigate('PutSupplier', supplier))
  return (
    <Page
      buttons={
        <Button title="添加原料供应（QCCCD）信息" onPress={() => navigate('PutQcccd', { supplierName, supplierId })} />
      }
    >
      <InfoRow label="供应商公司名称： ">{supplierName}</InfoRow>
      <InfoRow label="供应商公司地址： ">{supplier.supplierAddress}</InfoRow>
      <InfoRow label="销售人员： ">{supplier.salesman}</InfoRow>
      <InfoRow label="销售电话： ">{supplier.saleMobile}</InfoRow>
      <InfoRow label="销售邮箱： ">{supplier.saleEmail}</InfoRow>
      <InfoRow label="售后人员： ">{supplier.afterSaleMan}</InfoRow>
      <InfoRow label="售后电话： ">{supplier.afterSaleMobile}</InfoRow>
      <InfoRow label="售后邮箱： ">{supplier.afterSaleEmail}</InfoRow>
      <InfoRow label="开户银行： ">{supplier.banker}</InfoRow>
      <InfoRow label="银行账号： ">{supplier.bankAccount}</InfoRow>
      <InfoRow label="机构代码： ">{supplier.orgCode}</InfoRow>
    </Page>
  )
}

/**
 * Has one key for each text row of the form, plus id. A new row needs its key here as well. The id
 * has no row: it is null for a new supplier, and an existing one brings its own in the params.
 */
const blank = {
  id: null,
  supplierName: null,
  supplierAddress: null,
  salesman: null,
  saleMobile: null,
  saleEmail: null,
  afterSaleMan: null,
  afterSaleMobile: null,
  afterSaleEmail: null,
  banker: null,
  bankAccount: null,
  orgCode: null,
}

export function PutSupplier({ params }: ScreenProps<'PutSupplier'>) {
  // Both uses go through putSupplier: without params the form starts from the blank, with them it
  // is about the supplier they describe.
  const form = useForm(putSupplier, blank, params)
  // Leaves for the list and not for the detail page, since that page draws from the params it was
  // opened with and would still show the values from before the save.
  return (
    <Page
      buttons={
        <SaveButton
          title="保存"
          save={form.save}
          refreshes="refreshSupplier"
          failure="发送失败，请重新成尝试！"
          leave={() => navigate('SupplierMgn')}
        />
      }
    >
      <TextRow label="供应商全称： " {...form.text('supplierName')} />
      <TextRow label="销售人员： " {...form.text('salesman')} />
      <TextRow label="销售电话 " keyboardType="phone-pad" {...form.text('saleMobile')} />
      <TextRow label="销售邮箱： " keyboardType="email-address" {...form.text('saleEmail')} />
      <TextRow label="售后人员： " {...form.text('afterSaleMan')} />
      <TextRow label="售后电话： " keyboardType="phone-pad" {...form.text('afterSaleMobile')} />
      <TextRow label="售后邮箱： " keyboardType="email-address" {...form.text('afterSaleEmail')} />
      <TextRow label="供应商开户行： " {...form.text('banker')} />
      <TextRow label="开户行账号： " keyboardType="numeric" {...form.text('bankAccount')} />
      <TextRow label="机构代码： " {...form.text('orgCode')} />
      <TextRow label="供应商地址： " {...form.text('supplierAddress')} />
    </Page>
  )
}
