/*
 * Lets the leader of a project add and remove members. Adding happens on another screen, which
 * gets the project's id and title, while removing happens here after a question. Either way the
 * list is loaded anew instead of being changed in place.
 */
import { Button } from '../../components/Button'
import { IconButton } from '../../components/IconButton'
import { Missing, Section, useRows, useSubmit } from '../../components/kit'
import { useReturn } from '../../components/screenContext'
import { colors } from '../../components/theme'
import { useWork } from '../../components/useWork'
import type { KaizenProject, TeamMember } from '../../records/kaizen'
import { navigate } from '../../services/navigation'
import { deleteTeam } from '../../services/operations/kaizen'
import { MemberRow } from './shared'

/** The team as its leader keeps it. */
export function TeamEditor({ project: { id, title } }: { project: KaizenProject }) {
  const team = useRows('team', { KAIZEN_ID$eq: id })
  // A member added on the other screen shows up through this reload; that screen hands nothing
  // back.
  useReturn(() => void team.load())
  const submit = useSubmit()
  const { start } = useWork()
  const remove = async (member: TeamMember) => {
    // A member without a name is asked about as 该成员, so the question still reads as a sentence.
    const question = { message: `确定移除${member.memberName ?? '该成员'}吗？` }
    await submit(() => deleteTeam({ ID$eq: member.id }, { isAccept: member.isAccept }), {
      question,
      failure: '删除失败！',
    })
    // The outcome of `submit` is not looked at, so the list is also read again when the removal
    // did not go through.
    await team.load()
  }
  return (
    <Section title="项目团队">
      <Button title="+  添加成员" tone="plain" onPress={() => navigate('NewMember', { id, title })} />
      <Missing {...team} />
      {team.rows.map(member => (
        <MemberRow key={member.id} member={member}>
          <IconButton
            icon="circle-with-minus"
            label={`移除${member.memberName}`}
            color={colors.red}
            onPress={() => start(() => remove(member))}
          />
        </MemberRow>
      ))}
    </Section>
  )
}
