import { StyleSheet, Text, useWindowDimensions } from 'react-native'
import { Button } from '../../components/Button'
import { PictureStrip } from '../../components/PictureStrip'
import { InfoRow, Missing, Page, Section, useRows } from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import type { AndonHandling, AndonRecord } from '../../records/andon'
import { formatDateTime } from '../../services/dates'
import { goBack, navigate, type ScreenProps } from '../../services/navigation'
import { readPictures } from '../../services/pictures'
import { CallHeading, useOwnStop } from './calls'

const none = '暂无'

/** Everything about one call, to read. */
export function AndonDetail({ params: call }: ScreenProps<'AndonDetail'>) {
  const records = useRows('andonDetail', { ID$eq: call.andonDetailId })
  const [handling] = records.rows
  const stop = useOwnStop(call)
  const showClock = () => {
    goBack()
    navigate('NewAndon', { raised: stop })
  }
  return (
    <Page buttons={stop && <Button title="恢复生产" onPress={showClock} />}>
      <CallHeading call={call} />
      <InfoRow label="触发人员： ">{handling?.claimer || call.claimer}</InfoRow>
      <InfoRow label="触发时间： ">{formatDateTime(call.startTime)}</InfoRow>
      <Words title="故障描述：">{call.discription || none}</Words>
      <Pictures title="故障图片：">{call.andonImages}</Pictures>
      <Missing {...records} />
      {(handling || (!records.busy && !records.failed)) && <Handling call={call} {...handling} />}
    </Page>
  )
}

/** What was done about a call: nothing yet when it has no record of that. */
const Handling = ({ call, ...handling }: AndonHandling & { call: AndonRecord }) => (
  <>
    <InfoRow label="响应人员： ">{handling.responderName || handling.responder || '待响应'}</InfoRow>
    <InfoRow label="响应时间： ">{formatDateTime(call.respondTime) || '待更新'}</InfoRow>
    <InfoRow label="故障系统： ">{handling.breakdownSystem || '待更新'}</InfoRow>
    <InfoRow label="故障设备： ">{handling.breakdownEquipment || '待更新'}</InfoRow>
    <InfoRow label="临时措施： ">{handling.tempMeasure || '待更新'}</InfoRow>
    <InfoRow label="问题部件： ">{handling.breakdownPart || '待更新'}</InfoRow>
    <Pictures title="维修图片：">{handling.repairImages}</Pictures>
    <Words title="探测方法：">{handling.detectMethod}</Words>
    <Words title="预防措施：">{handling.preventMeasure}</Words>
    <Words title="诊断方法：">{handling.diagnoseMethod}</Words>
    <Words title="修复步骤：">{handling.repairSteps}</Words>
  </>
)

interface PartProps {
  title: string
  /** As the record holds it; what was never written has no part. */
  children: string | null | undefined
}

const Words = ({ title, children }: PartProps) =>
  children ? (
    <Section title={title}>
      <Text selectable style={styles.words}>
        {children}
      </Text>
    </Section>
  ) : null

function Pictures({ title, children }: PartProps) {
  const { width } = useWindowDimensions()
  const pictures = readPictures(children)
  if (!pictures.length) return <Words title={title}>{children && none}</Words>
  return (
    <Section title={title}>
      {/* as wide as the text, unless the edge of the next one has to show that there are more */}
      <PictureStrip pictures={pictures} size={Math.min(width, 480) - (pictures.length > 1 ? 60 : 2 * sizes.edge)} />
    </Section>
  )
}

const styles = StyleSheet.create({ words: { fontSize: sizes.text, lineHeight: 22, color: colors.text } })
