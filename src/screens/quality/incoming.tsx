/*
 * Leads a delivery from arrival to the decision to release or return it. The list holds deliveries
 * with status 0; a tap opens the detail page, while a scanned code goes straight to the report.
 * The detail page loads the inspection items of the delivery, shows the faulty ones and offers the
 * two decisions. The event refreshIIS ties it together: it reloads both the list and the items.
 */
import { Fragment } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ActionBand } from '../../components/ActionBand'
import { HeaderButton, useHeader } from '../../components/Header'
import { PictureStrip } from '../../components/PictureStrip'
import { QrCode } from '../../components/QrCode'
import {
  ActionButton,
  Cell,
  Heading,
  InfoRow,
  Missing,
  Page,
  PagedList,
  RecordCard,
  Row,
  useRows,
} from '../../components/kit'
import { scanCode } from '../../components/scan'
import { colors, sizes } from '../../components/theme'
import { writeCode } from '../../records/codes'
import { isFaulty } from '../../records/quality'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putRmFlow } from '../../services/operations/warehouse'
import { readPictures } from '../../services/pictures'

/** The deliveries that wait for their inspection. */
export function IIS() {
  const scan = async () => {
    const delivery = await scanCode('incomingFlow')
    // A scan that yields no delivery leaves the user on the list.
    if (delivery) navigate('IISreport', delivery)
  }
  return (
    <>
      <ActionBand actions={[{ glyph: 'scan', label: '扫码检验', onPress: scan }]} />
      <PagedList of="rmFlow" rowHeight={80} query={{ STATUS$eq: 0 }} reloadOn="refreshIIS" reloadOnReturn>
        {delivery => (
          <RecordCard onPress={() => navigate('IISdetail', delivery)}>
            <Cell label="订单编号：">{delivery.orderNb}</Cell>
            <Cell label="到货数量：">{delivery.recievedAmount || null}</Cell>
            <Cell label="物料名称：">{delivery.materialName}</Cell>
            <Cell label="物料编号：">{delivery.materialNb}</Cell>
          </RecordCard>
        )}
      </PagedList>
    </>
  )
}

/** What was found wrong with a delivery, and whether the plant keeps it. */
export function IISdetail({ params: delivery }: ScreenProps<'IISdetail'>) {
  // A missing id becomes null here, so the query, the QR code and the decision all work with the
  // same value.
  const { id = null } = delivery
  // Listens to the event that a saved report raises, so the faults are up to date when the user
  // comes back from reporting.
  const items = useRows('iir', { RM_FLOW_ID$eq: id }, 'refreshIIS')
  useHeader({ right: <HeaderButton label="提交报告" onPress={() => navigate('IISreport', delivery)} /> })
  // Builds the props that both buttons share; they differ only in the status written, 4 for 退货 and
  // 1 for 放行. Either one takes the delivery out of the list, which asks for status 0. The buttons
  // stay disabled while the items load or after loading failed, because nobody could see then what
  // the decision rests on.
  const decision = (status: number) => ({
    // Along with the new status go the status shown on this page and the items' insResult as
    // loaded, the two things the user decides by.
    act: () => putRmFlow({ id, status }, { status: delivery.status }, items.unchanged('insResult')),
    disabled: items.busy || items.failed,
    refreshes: 'refreshIIS' as const,
    failure: '发送失败，请重新发送！',
    // The list is the place to go next, as the params here would still hold the old status.
    leave: () => navigate('IIS'),
  })
  // Only faulty items get a section; a delivery without any shows just its own data. An item
  // without an id falls back to its position as the key. Pulling down reloads the items, not the
  // delivery, which comes from the params.
  return (
    <Page
      onRefresh={items.load}
      buttons={
        <>
          <ActionButton title="退货" tone="danger" {...decision(4)} />
          <ActionButton title="放行" {...decision(1)} />
        </>
      }
    >
      <Row label="检验二维码： " stacked>
        <View style={styles.code}>
          <QrCode text={writeCode('incomingFlow', { id })} size={250} />
        </View>
      </Row>
      <InfoRow label="订单编号： ">{delivery.orderNb}</InfoRow>
      <InfoRow label="供应商家： ">{delivery.supplier}</InfoRow>
      <InfoRow label="物料名称： ">{delivery.materialName}</InfoRow>
      <InfoRow label="物料编码： ">{delivery.materialNb}</InfoRow>
      <InfoRow label="收货数量： ">{delivery.recievedAmount || null}</InfoRow>
      <Missing {...items} />
      {items.rows.filter(isFaulty).map((item, index) => (
        <Fragment key={item.id ?? index}>
          <Heading>
            <Text style={styles.faulty}>不符合项： </Text>
          </Heading>
          <InfoRow label="检验项目： ">{item.insName}</InfoRow>
          <InfoRow label="检测项要求： ">{item.insSpec}</InfoRow>
          <InfoRow label="不符合项描述： ">{item.ncDisc}</InfoRow>
          <Row label="检测图片信息： " stacked>
            <PictureStrip pictures={readPictures(item.insImg)} />
          </Row>
          <InfoRow label="缺陷数量： ">{item.ncNb}</InfoRow>
          <InfoRow label="抽样数量： ">{item.sampleSize}</InfoRow>
        </Fragment>
      ))}
    </Page>
  )
}

const styles = StyleSheet.create({
  code: { flex: 1, alignItems: 'center', paddingBottom: sizes.gap },
  faulty: { color: colors.red },
})
