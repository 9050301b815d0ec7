import { useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { ControlledCheckBox } from '../../components/CheckBox'
import { Glyph } from '../../components/Glyph'
import { PagedList, Panel, readMe, TextRow, useForm, useSubmit } from '../../components/kit'
import { card, colors, pressed, sizes } from '../../components/theme'
import { randomColor } from '../../components/UiKit'
import type { EmployeeComment } from '../../records/talent'
import { ageText, timeDiff2Minute } from '../../services/dates'
import { putComment } from '../../services/operations/talent'

/** What everybody has to say, or the one whose name was touched. */
export function EmployeeComments() {
  const [author, setAuthor] = useState<string | null>()
  const showAll = () => setAuthor(undefined)
  return (
    <PagedList
      of="comment"
      rowHeight={60}
      query={{ GMT_CREAT$orderBy: 'DESC', ...(author && { EMPLOYEE_NAME$eq: author }) }}
      reloadOn="refreshComment"
      filter={{ values: {}, clear: showAll }}
      head={() => (
        <View style={styles.head}>
          <CommentComposer onPost={showAll}>{open => <Button title="发表言论" onPress={open} />}</CommentComposer>
        </View>
      )}
    >
      {comment => <CommentRow info={comment} onNamePressed={author ? undefined : setAuthor} />}
    </PagedList>
  )
}

interface CommentRowProps {
  info: EmployeeComment
  onNamePressed?: (name: string | null | undefined) => void
}

export function CommentRow({ info, onNamePressed }: CommentRowProps) {
  const [tint] = useState(randomColor)
  return (
    <View style={[card, styles.comment]}>
      <Glyph name="person" size={32} color={tint} />
      <View style={styles.texts}>
        <Pressable
          role="button"
          disabled={!onNamePressed}
          hitSlop={12}
          onPress={() => onNamePressed?.(info.employeeName)}
          style={pressed}
        >
          <Text style={styles.name}>{info.employeeName || '匿名'}</Text>
        </Pressable>
        <Text selectable style={styles.text}>
          {info.comments}
        </Text>
        <Text style={styles.age}>{!!info.gmtCreat && ageText(timeDiff2Minute(info.gmtCreat))}</Text>
      </View>
    </View>
  )
}

interface ComposerProps {
  onPost?: () => void
  /** What opens it. */
  children: (open: () => void) => ReactNode
}

/** What was written stays, for another try or to go on from, but is posted once. */
export function CommentComposer({ onPost, children }: ComposerProps) {
  const [isOpen, setOpen] = useState(false)
  const form = useForm(putComment, { comments: '' as string | null })
  const { comments } = form.values
  const [posted, setPosted] = useState<typeof comments>()
  const [isAnonymous, setAnonymous] = useState(false)
  const submit = useSubmit()
  const post = async () => {
    if (comments === posted) return '这条评论已经发送'
    const employeeName = isAnonymous ? null : (await readMe())?.realName
    return employeeName === undefined ? undefined : form.save({ employeeName })
  }
  const send = async () => {
    setOpen(false)
    const outcome = { success: '发送成功！', failure: '发送失败，请重新发送！' }
    if (!(await submit(post, { ...outcome, refreshes: 'refreshComment' }))) return
    setPosted(comments)
    onPost?.()
  }
  return (
    <>
      {children(() => setOpen(true))}
      <Panel visible={isOpen} title="评论" confirm="发送" onClose={() => setOpen(false)} onConfirm={send}>
        <TextRow
          label="评论"
          placeholder="请输入文字数量不大于150个"
          multiline
          maxLength={150}
          {...form.text('comments')}
        />
        <ControlledCheckBox
          leftText="匿名发送"
          isChecked={isAnonymous}
          containerStyle={styles.check}
          onClick={() => setAnonymous(now => !now)}
        />
      </Panel>
    </>
  )
}

const styles = StyleSheet.create({
  head: { paddingHorizontal: sizes.edge, paddingTop: 10 },
  comment: { flexDirection: 'row', gap: sizes.gap },
  texts: { flex: 1, gap: 2 },
  name: { alignSelf: 'flex-start', fontSize: sizes.text, lineHeight: 22, fontWeight: '600', color: colors.link },
  text: { fontSize: sizes.text, lineHeight: 22, color: colors.text },
  age: { fontSize: sizes.tiny, lineHeight: 18, color: colors.faint },
  check: { paddingHorizontal: sizes.edge },
})
