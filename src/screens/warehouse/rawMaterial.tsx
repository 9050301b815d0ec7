/*
 * Two screens for raw material: one finds stock places and counts them on the spot, the other
 * looks through deliveries by status. In the first, a typed prefix and a scanned code both end in
 * one `search` object, whose caption stands above the list and whose query feeds it. The typed way
 * runs from a button through the overlay to `find`, the scanned one goes straight through `scan`.
 * The second screen only turns the chosen segment into a query, and the two share no state.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ActionBand } from '../../components/ActionBand'
import { Button } from '../../components/Button'
import { IconButton } from '../../components/IconButton'
import { Input } from '../../components/Input'
import { Cell, PagedList, RecordCard } from '../../components/kit'
import { Overlay } from '../../components/Overlay'
import { scanCode } from '../../components/scan'
import { colors, sizes } from '../../components/theme'
import type { FilterOf } from '../../models'
import { labelOf } from '../../records/fields'
import { deliveryStatuses } from '../../records/warehouse'
import { formatDate } from '../../services/dates'
import { navigate } from '../../services/navigation'
import { Segments, short, StockCard } from './shared'
import { StockTake } from './StockTake'

/**
 * The keys are query fields as well as names of a search: `find` puts the chosen key into the
 * query as it stands, so renaming one changes what is asked.
 */
const searches = {
  MATERIAL_NB$likeRight: { what: '料号', placeholder: '请输入料号前几位进行模糊查询' },
  LOCATION_NB$likeRight: { what: '货架代号', placeholder: '请输入货架代号前几位进行模糊查询' },
} as const
type Searched = keyof typeof searches

/** Where raw material lies. Each place can be counted once while it is on the screen. */
export function RMCheck() {
  // Also opens the overlay: a key means open for that kind of search, undefined means closed.
  const [asked, setAsked] = useState<Searched>()
  // Survives the closing of the overlay, so the next search starts with the text of the last one,
  // even if it is of the other kind.
  const [text, setText] = useState('')
  // Apart from `text`, so that typing does not reload the list; only a finished search does.
  // Undefined shows every place.
  const [search, setSearch] = useState<{ caption: string; query: FilterOf<'rmInventory'> }>()
  // Ids of the places already counted, which disable their `StockTake`. They are appended to the
  // latest array, so two counts that end close together both stay in it. Leaving the screen for
  // good forgets them.
  const [counted, setCounted] = useState<readonly unknown[]>([])

  const find = () => {
    // Without text nothing happens and the overlay stays open for typing.
    if (!asked || !text) return
    // With `MATERIAL_NB$likeRight` asked and `A12` typed, the query becomes {
    // MATERIAL_NB$likeRight: 'A12' } and the caption names the same prefix.
    setSearch({ caption: `${searches[asked].what}以 ${text} 开头`, query: { [asked]: text } })
    setAsked(undefined)
  }
  // Asks for the exact material number, where `find` asks for a prefix. A scan that brings nothing
  // leaves the current search in place.
  const scan = async () => {
    const wrong = '扫描失败，请将手机对准二维码重新尝试'
    // the code of an empty place names no material
    const place = await scanCode('rawMaterial', { wrong, refuse: code => (code.materialNb ? undefined : wrong) })
    if (place) setSearch({ caption: `料号 ${place.materialNb}`, query: { MATERIAL_NB$eq: place.materialNb } })
  }
  return (
    <>
      <ActionBand
        actions={[
          { glyph: 'cube', label: '料号查询', onPress: () => setAsked('MATERIAL_NB$likeRight') },
          { glyph: 'server', label: '区域查询', onPress: () => setAsked('LOCATION_NB$likeRight') },
          { glyph: 'scan', label: '扫码查询', onPress: scan },
          { glyph: 'warning', label: '异常记录', onPress: () => navigate('InvDev') },
        ]}
      />
      {search && (
        <View style={styles.search}>
          <Text style={styles.caption}>{search.caption}</Text>
          <Button title="显示全部" tone="plain" onPress={() => setSearch(undefined)} />
        </View>
      )}
      <PagedList of="rmInventory" rowHeight={100} query={search?.query} reloadOn="refreshRmWh">
        {place => (
          <StockCard
            current={place.currentInventory}
            max={place.maxInventory}
            action={
              <StockTake
                of="rmInventory"
                place={place}
                success="操作成功"
                failure="操作失败，请重新尝试！"
                disabled={counted.includes(place.id)}
                onCounted={() => setCounted(now => [...now, place.id])}
              />
            }
          >
            <Cell label="货位编号">{place.locationNb}</Cell>
            <Cell label="账面数量">{place.currentInventory}</Cell>
            <Cell label="物料名称">{place.materialName}</Cell>
            <Cell label="物料编号">{place.materialNb}</Cell>
          </StockCard>
        )}
      </PagedList>
      <Overlay visible={!!asked} onClose={() => setAsked(undefined)} place="top">
        <View style={styles.bar}>
          <Input
            autoFocus
            accessibilityLabel={asked && searches[asked].what}
            placeholder={asked && searches[asked].placeholder}
            returnKeyType="search"
            value={text}
            onChangeText={setText}
            onSubmitEditing={find}
            style={styles.input}
          />
          <IconButton icon="magnifying-glass" label="查询" color={colors.link} onPress={find} />
        </View>
      </Overlay>
    </>
  )
}

/**
 * Undefined stands for no filter. 5 is one of the two statuses that `arrived` in the rules leaves
 * out of its sum.
 */
const kinds = [
  { label: '所有', value: undefined },
  { label: '已入', value: 2 },
  { label: '已退', value: 5 },
]

/** Every delivery of raw material, for looking up. */
export function RMFlow() {
  // The query below tests this for truth: 2 gives { STATUS$eq: 2 }, undefined gives an empty
  // query. A choice with the value 0 would therefore filter nothing.
  const [status, setStatus] = useState<number>()
  return (
    <>
      <Segments choices={kinds} value={status} onChange={setStatus} />
      <PagedList of="rmFlow" rowHeight={120} query={status ? { STATUS$eq: status } : {}}>
        {delivery => (
          <RecordCard>
            <Cell label="供货厂商">{short(delivery.supplier, 6)}..</Cell>
            <Cell label="订单编号">{delivery.orderNb}</Cell>
            <Cell label="物料名称">{delivery.materialName}</Cell>
            <Cell label="物料编号">{delivery.materialNb}</Cell>
            <Cell label="物料状态">{labelOf(deliveryStatuses, delivery.status, '已退货')}</Cell>
            <Cell label="物料数量">{delivery.recievedAmount}</Cell>
            <Cell label="操作人员">{delivery.creator}</Cell>
            <Cell label="到货日期">{formatDate(delivery.gmtCreat)}</Cell>
          </RecordCard>
        )}
      </PagedList>
    </>
  )
}

const styles = StyleSheet.create({
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.gap,
    paddingHorizontal: sizes.edge,
    paddingVertical: 6,
    backgroundColor: colors.card,
  },
  caption: { flex: 1, fontSize: sizes.text, color: colors.label },
  bar: { flexDirection: 'row', alignItems: 'center', paddingLeft: sizes.edge },
  input: { flex: 1, height: 50 },
})
