import { StyleSheet, View } from 'react-native'
import { Button } from '../../components/Button'
import { Heading, Missing, Page, useRows } from '../../components/kit'
import { useSlice } from '../../models'
import { navigate, type ScreenProps } from '../../services/navigation'
import { CheckItemRow, OrderBar } from './shared'
import { restOf } from './shift'

/** What the operator looks at before the first piece. */
export function ProSetUp({ params: plan = {} }: ScreenProps<'ProSetUp'>) {
  const { lineId, opStation } = useSlice('workScan')
  const checks = useRows('startCheck', {
    LINE_ID$eq: lineId,
    OP_STATION$eq: opStation,
    MATERIAL_NB$eq: plan.materialNb,
  })
  return (
    <View style={styles.page}>
      <OrderBar orderNb={plan.orderNb} model={plan.materialNb} product={plan.materialName} amount={restOf(plan)} />
      <Page buttons={<Button title="下一步" onPress={() => navigate('Production', plan)} />}>
        <Missing {...checks} empty="暂无数据" />
        {checks.rows.map(({ checkType, checkList }, place) => (
          <View key={place}>
            <Heading>{checkType}</Heading>
            {checkList?.map((check, index) => (
              <CheckItemRow key={index} {...check} />
            ))}
          </View>
        ))}
      </Page>
    </View>
  )
}

/** Stands for the first part of a run until somebody sets up what is measured on it. */
const firstPart = {
  外观检查: [
    { checkPoint: '壳体表面', checkSpecs: '无划伤、磕碰', checkMethod: '目视', reactPlan: '隔离并通知班组长' },
    { checkPoint: '壳体刻字', checkSpecs: '刻字“EWP-60”清晰完整', checkMethod: '目视', reactPlan: '检查打标机参数' },
    { checkPoint: '端盖刻字', checkSpecs: '刻字“BM-60”清晰完整', checkMethod: '目视', reactPlan: '检查打标机参数' },
    { checkPoint: '密封圈', checkSpecs: '装配到位，无扭曲', checkMethod: '目视', reactPlan: '重新装配' },
    { checkPoint: '接插件', checkSpecs: '卡扣完整，针脚无歪斜', checkMethod: '目视', reactPlan: '更换接插件' },
    { checkPoint: '标签', checkSpecs: '位置端正，内容与工单一致', checkMethod: '目视', reactPlan: '重新打印' },
  ],
  性能检查: [
    { checkPoint: '叶轮压装深度', checkSpecs: '11.9～12.1mm', checkMethod: '深度尺', reactPlan: '调整压头行程' },
    { checkPoint: '进水口外径', checkSpecs: '19.8～20.0mm', checkMethod: '卡尺', reactPlan: '隔离该批壳体' },
    { checkPoint: '出水口外径', checkSpecs: '15.8～16.0mm', checkMethod: '卡尺', reactPlan: '隔离该批壳体' },
    { checkPoint: '端面间隙', checkSpecs: '0.1～0.3mm', checkMethod: '塞尺', reactPlan: '重新装配' },
    { checkPoint: '总长', checkSpecs: '118.5～119.5mm', checkMethod: '高度规', reactPlan: '通知工艺工程师' },
  ],
}

export function FirstPartOk({ params: plan }: ScreenProps<'FirstPartOk'>) {
  return (
    <View style={styles.page}>
      <OrderBar orderNb="XS20270001" model="EWP-60" product="10001" productLabel="代码：" amount={200} />
      <Page>
        {Object.entries(firstPart).map(([title, checks]) => (
          <View key={title}>
            <Heading>{title}</Heading>
            {checks.map(check => (
              <CheckItemRow key={check.checkPoint} {...check} />
            ))}
          </View>
        ))}
        <View style={styles.end}>
          <Button title="确定" onPress={() => navigate('Production', plan)} />
        </View>
      </Page>
    </View>
  )
}

const styles = StyleSheet.create({ page: { flex: 1 }, end: { padding: 15 } })
