import { StyleSheet, Text, View } from 'react-native'
import { Glyph } from '../../components/Glyph'
import { PagedList, useRows } from '../../components/kit'
import { TextButton } from '../../components/TextButton'
import { colors, column, sizes } from '../../components/theme'
import { useSlice } from '../../models'
import { exact, numberOf } from '../../records/fields'
import { newtoFixed } from '../../services/common'
import { formatDateMinute } from '../../services/dates'
import { navigate } from '../../services/navigation'
import { showToast } from '../../services/toast'

/** A share of a reward may have many decimals: rounded up, the last hundredth could not be spent. */
const spendable = (balance: number) => Math.floor(exact(100 * balance)) / 100

/** The user's points and what moved them. */
export function MyCents() {
  const { userId } = useSlice('login')
  const accounts = useRows('cents', { USER_ID$eq: userId })
  const isKnown = accounts.rows.length > 0 || !(accounts.busy || accounts.failed)
  const balance = numberOf(accounts.rows.at(0)?.totalCents) ?? 0
  return (
    <View style={styles.screen}>
      <View style={styles.head}>
        <View style={[column, styles.bar]}>
          <TextButton title="转账" onPress={() => navigate('TransferCents')} />
          <View style={styles.space} />
          <TextButton
            title="积分规则"
            color={colors.label}
            onPress={() => navigate('CentsRule', { isReadOnly: true })}
          />
          <TextButton title="商城" style={styles.shop} onPress={() => showToast('商城尚未开放')} />
        </View>
        <Glyph name="piggy" size={60} color={colors.orange} />
        <Text style={styles.balance}>
          {isKnown ? spendable(balance) : '–'}
          <Text style={styles.unit}>积分</Text>
        </Text>
      </View>
      <Text style={styles.caption}>收支明细: </Text>
      <PagedList
        of="centsFlow"
        rowHeight={40}
        headHeight={260}
        query={{ USER_ID$eq: userId }}
        reloadOn="refreshMyCents"
        reloadOnReturn
        summary={accounts}
        empty="暂无积分流水"
      >
        {({ gmtCreat, isPlus, record, cents }) => (
          <View style={styles.row}>
            <Text style={[styles.cell, styles.time]}>{formatDateMinute(gmtCreat)}</Text>
            <Text style={[styles.cell, styles.way]}>{Number(isPlus) === 1 ? '收入' : '支出'}</Text>
            <Text style={[styles.cell, styles.record]}>{record}</Text>
            <Text style={[styles.cell, styles.cents]}>{newtoFixed(numberOf(cents) ?? 0, 2)}分</Text>
          </View>
        )}
      </PagedList>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  head: { alignItems: 'center', paddingBottom: sizes.gap, backgroundColor: colors.card },
  bar: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: sizes.edge },
  space: { flex: 1 },
  shop: { marginLeft: sizes.gap },
  balance: { fontSize: 34, lineHeight: 46, fontWeight: '700', color: colors.text, fontVariant: ['tabular-nums'] },
  unit: { fontSize: sizes.text, fontWeight: '400' },
  caption: { paddingHorizontal: sizes.edge, paddingVertical: 8, fontSize: sizes.small, color: colors.label },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 40,
    paddingHorizontal: sizes.edge,
    paddingVertical: 4,
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  cell: { fontSize: sizes.small, lineHeight: 18, color: colors.text, fontVariant: ['tabular-nums'] },
  time: { width: 96, fontSize: sizes.tiny, color: colors.faint },
  record: { flex: 1 },
  way: { flexShrink: 0 },
  cents: { maxWidth: 90, textAlign: 'right' },
})
