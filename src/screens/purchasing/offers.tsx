import { StyleSheet, Text, View } from 'react-native'
import { IconButton } from '../../components/IconButton'
import {
  InfoRow,
  Missing,
  Page,
  PagedList,
  RadioRow,
  Row,
  SaveButton,
  SearchBar,
  TextRow,
  useFilter,
  useForm,
} from '../../components/kit'
import { Picture } from '../../components/Picture'
import { PictureStrip } from '../../components/PictureStrip'
import { card, colors, sizes } from '../../components/theme'
import { supplyClasses, type SupplyOffer } from '../../records/purchasing'
import { succeeded } from '../../services/api'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putQcccd } from '../../services/operations/purchasing'
import { deleteDroppedPictures, readPictures } from '../../services/pictures'
import { faultOf } from './saveOrder'
import { useUnit } from './useUnit'

const pictureSize = 60

export function Qcccd() {
  const filter = useFilter('qcccd')
  return (
    <PagedList
      of="qcccd"
      rowHeight={100}
      reloadOn="refreshQcccd"
      // whoever orders by an old price is sent back for the new one
      reloadOnReturn
      filter={filter}
      head={({ search }) => (
        <SearchBar placeholder="输入物料名称关键字 模糊搜索" {...filter.text('MATERIAL_NAME$like')} onSearch={search} />
      )}
    >
      {offer => <OfferCard offer={offer} />}
    </PagedList>
  )
}

function OfferCard({ offer }: { offer: SupplyOffer }) {
  const { id: offerId, supplierName, materialName, materialNb, insExempted, unitPrice, unit } = offer
  const pictures = readPictures(offer.imgUrl)
  const order = { offerId, supplierName, materialName, materialNb, insExempted, unitPrice, unit }
  return (
    <View style={[card, styles.card]}>
      <View style={styles.picture}>
        {pictures.length ? (
          <PictureStrip pictures={pictures} size={pictureSize} />
        ) : (
          <Picture reference={null} icon="camera" size={pictureSize} />
        )}
      </View>
      <View style={styles.text}>
        <Text style={styles.name}>{materialName}</Text>
        <Text style={styles.line}>{materialNb}</Text>
        <Text style={styles.supplier}>{supplierName}</Text>
        <Text style={styles.line}>
          {offer.supplyClass}级 {Number(insExempted) === 1 ? '（免检）' : '（常规检）'}
        </Text>
        <Text style={styles.line}>
          单价：{unitPrice || ''} 元/{unit}
        </Text>
        <Text style={styles.line}>交期：{offer.leadTime || ''} 小时</Text>
        <Text style={styles.line}>
          产能：{offer.capacityPerMonth || ''} {unit}/月
        </Text>
      </View>
      <View style={styles.actions}>
        <IconButton icon="tools" label="编辑" onPress={() => navigate('PutQcccd', offer)} />
        <IconButton
          icon="shopping-cart"
          label="采购"
          color={colors.link}
          onPress={() => navigate('PutPurchaseOrder', order)}
        />
      </View>
    </View>
  )
}

const blank = {
  id: null,
  supplierId: null,
  materialName: null,
  materialNb: null,
  supplyClass: null,
  unitPrice: null,
  leadTime: null,
  capacityPerMonth: null,
  insExempted: 0,
  imgUrl: null,
}

export function PutQcccd({ params: info }: ScreenProps<'PutQcccd'>) {
  const form = useForm(putQcccd, blank, info)
  const { materialNb, imgUrl } = form.values
  const { unit = '暂无数据', stock, look, find } = useUnit(materialNb, info)
  const pictures = readPictures(imgUrl)
  const save = async () => {
    const fault = faultOf(form.values)
    if (fault) return fault
    const more = await find('materialNb' in form.changes)
    const answer = more && (await form.save(more))
    if (succeeded(answer)) deleteDroppedPictures(readPictures(info.imgUrl), pictures)
    return answer
  }
  return (
    <Page
      buttons={
        <SaveButton
          title="保存"
          save={save}
          refreshes="refreshQcccd"
          failure="操作失败，请重新尝试发送！"
          leave={() => navigate('Qcccd')}
        />
      }
    >
      <InfoRow label="供应商全称： ">{info.supplierName}</InfoRow>
      <TextRow label="物料名称：" {...form.text('materialName')} />
      <TextRow label="物料编号: " {...form.text('materialNb')} onBlur={look} />
      <Missing {...stock} />
      <RadioRow
        label="供应级别："
        choices={supplyClasses.map(value => ({ label: `${value}级供应商`, value }))}
        value={form.values.supplyClass}
        onChange={supplyClass => form.set({ supplyClass })}
      />
      <InfoRow label="物料单位： ">{unit}</InfoRow>
      <TextRow label="采购单价： " numeric unit={`元/${unit}`} {...form.text('unitPrice')} />
      <TextRow label="交付周期： " numeric unit="小时" {...form.text('leadTime')} />
      <TextRow label="单月产能： " numeric unit={unit} {...form.text('capacityPerMonth')} />
      <RadioRow
        label="是否免检： "
        choices={['非免检', '免检'].map((label, value) => ({ label, value }))}
        {...form.choice('insExempted')}
      />
      <Row label="上传图片： " stacked>
        <PictureStrip
          pictures={pictures}
          onChange={([picture = null]) => form.set({ imgUrl: picture })}
          folder="Qcccd"
          max={1}
        />
      </Row>
    </Page>
  )
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: sizes.gap },
  picture: { width: pictureSize },
  text: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontSize: sizes.large, lineHeight: 22, fontWeight: '600', color: colors.text },
  supplier: { fontSize: sizes.text, lineHeight: 21, fontWeight: '600', color: colors.text },
  line: { fontSize: sizes.small, lineHeight: 20, color: colors.label },
  actions: { justifyContent: 'space-between' },
})
