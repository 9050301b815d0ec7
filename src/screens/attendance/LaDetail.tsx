/*
 * Shows one leave application from the record handed over by navigation, without fetching it
 * again. Evidence appears if the record has any, and Approval turns the status into its two steps.
 * The withdraw button deletes the same record and names the refresh key on which the
 * LeaveApplication list reloads.
 */
import { StyleSheet, View } from 'react-native'
import { DeleteButton, Heading, InfoRow, Page } from '../../components/kit'
import { PictureStrip } from '../../components/PictureStrip'
import { colors, sizes } from '../../components/theme'
import { leaveTypes } from '../../records/attendance'
import { labelOf } from '../../records/fields'
import { formatDateClock } from '../../services/dates'
import type { ScreenProps } from '../../services/navigation'
import { deleteLeaveApplicationRecord } from '../../services/operations/attendance'
import { readPictures } from '../../services/pictures'
import { Approval } from './Approval'

export function LaDetail({ params: leave }: ScreenProps<'LaDetail'>) {
  // PutLa stores the pictures as one JSON text, so they are read back into a list here before
  // their number can be checked.
  const pictures = readPictures(leave.specialEvidence)
  const withdraw = (
    <DeleteButton
      title="撤销"
      record={leave}
      remove={deleteLeaveApplicationRecord}
      question={{ message: '撤销后不可恢复，确定撤销吗？' }}
      refreshes="refreshLeaveApplication"
      failure="撤销失败！"
    />
  )
  // The status becomes a number because Approval compares strictly; a missing one counts as 0,
  // which shows both steps as waiting.
  return (
    <Page buttons={withdraw}>
      <InfoRow label="假期类型">{labelOf(leaveTypes, leave.absenseType)}</InfoRow>
      <InfoRow label="起始时间">{formatDateClock(leave.absenseDate)}</InfoRow>
      <InfoRow label="请假时长" unit=" 小时">
        {leave.absenseLength}
      </InfoRow>
      <InfoRow label="请假原因">{leave.absenseReason}</InfoRow>
      {leave.specialEvidence && (
        <>
          <Heading>证明材料(可选)</Heading>
          {pictures.length > 0 && (
            <View style={styles.pictures}>
              <PictureStrip pictures={pictures} />
            </View>
          )}
        </>
      )}
      <Approval status={Number(leave.status ?? 0)} />
    </Page>
  )
}

const styles = StyleSheet.create({ pictures: { paddingHorizontal: sizes.edge, backgroundColor: colors.card } })
