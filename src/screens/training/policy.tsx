/*
 * Shows the tutor policy, a single record with five texts and some pictures, and lets it be
 * written. The view takes the first row it loads as the policy and passes it to the form; without
 * one the form starts empty, so the same form serves for creating and editing. Texts live in the
 * form, pictures in a state of their own, and the two are joined only on saving. The event raised
 * then makes the view load again.
 */
import { StyleSheet, Text } from 'react-native'
import { Button } from '../../components/Button'
import {
  Empty,
  Heading,
  Missing,
  Page,
  Row,
  SaveButton,
  Section,
  TextRow,
  useForm,
  useRows,
} from '../../components/kit'
import { PictureStrip } from '../../components/PictureStrip'
import { usePictures } from '../../components/saving/pictures'
import { colors, sizes } from '../../components/theme'
import type { TutorPolicy as Policy } from '../../records/talent'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putTutorPolicy } from '../../services/operations/talent'
import { readPictures, writePictures } from '../../services/pictures'
import { Banner } from './Banner'

/**
 * Each heading leads to the field that holds its text. The order written here is the order on
 * screen, since Object.entries keeps it for such keys.
 */
const sections = {
  导师制度: 'policyProfile',
  激励措施: 'incentives',
  申请条件: 'applicationRequirement',
  认证流程: 'certificationProcess',
  资质维护: 'membershipMaintain',
} as const

/** The texts of the policy; as long as there is none, each says what will stand there. */
export const PolicyTexts = ({ policy }: { policy: Policy | undefined }) =>
  Object.entries(sections).map(([title, field]) => (
    <Section key={title} title={title}>
      <Text selectable style={styles.text}>
        {policy ? policy[field] : `${title}介绍`}
      </Text>
    </Section>
  ))

/** How the plant finds, rewards and keeps its tutors. */
export function TutorPolicy() {
  // No condition is given, as one policy is expected; of several rows the first counts.
  const policies = useRows('tutorPolicy', undefined, 'refreshTp')
  const { busy, failed, load } = policies
  // An empty list leaves `policy` undefined, and the screen tells "none yet" from "there is one"
  // by that.
  const [policy] = policies.rows
  return (
    <Page
      onRefresh={load}
      buttons={
        // without an answer nobody knows whether there is a policy already
        (policy || !(busy || failed)) && (
          <Button title={policy ? '编辑' : '新建'} onPress={() => navigate('PutTutorPolicy', policy)} />
        )
      }
    >
      <Missing {...policies} empty="暂无数据" />
      {policy && (
        <>
          <Heading>宣传面板</Heading>
          {policy.policyAds ? <Banner pictures={readPictures(policy.policyAds)} /> : <Empty>暂无</Empty>}
          <PolicyTexts policy={policy} />
        </>
      )}
    </Page>
  )
}

/**
 * The pictures are missing here on purpose of the split: `ads` keeps them, and `save` adds them to
 * what the form sends.
 */
const blank = {
  id: null,
  policyProfile: null,
  incentives: null,
  membershipMaintain: null,
  certificationProcess: null,
  applicationRequirement: null,
}

export function PutTutorPolicy({ params }: ScreenProps<'PutTutorPolicy'>) {
  const form = useForm(putTutorPolicy, blank, params)
  // Starts from the pictures stored in the policy's `policyAds`; the strip below shows and changes
  // this state, not the form.
  const ads = usePictures('tutorPolicy', params, 'policyAds')
  // The pictures go first, because the form can only store the list they end up as. When
  // `ads.save` hands over no list, `list &&` passes that on and the form saves its texts without a
  // `policyAds` of its own.
  const save = () => ads.save(list => form.save(list && { policyAds: writePictures(list) }))
  return (
    <Page buttons={<SaveButton title="提交" save={save} refreshes="refreshTp" failure="保存失败，请重新发送！" />}>
      <TextRow label="政策简介： " placeholder="请输入名称" multiline {...form.text('policyProfile')} />
      <TextRow label="申请条件： " multiline {...form.text('applicationRequirement')} />
      <TextRow label="认证流程： " multiline {...form.text('certificationProcess')} />
      <TextRow label="激励措施： " multiline {...form.text('incentives')} />
      <TextRow label="会员资格维护： " multiline {...form.text('membershipMaintain')} />
      <Row label="宣传图片： " stacked>
        <PictureStrip pictures={ads.pictures} onChange={ads.change} folder="TutorPolicy" />
      </Row>
    </Page>
  )
}

const styles = StyleSheet.create({
  text: { fontSize: sizes.text, lineHeight: 22, color: colors.text },
})
