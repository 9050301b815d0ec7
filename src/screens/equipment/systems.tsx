/*
 * Lists the systems that machine parts can belong to, sorted by `GMT_CREAT` in descending order,
 * and edits them. A system has just a name, so pressing a card opens the form directly, and
 * deleting is offered there as well.
 */
import {
  Cell,
  DeleteButton,
  deletionInForm,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  TextRow,
  useAddButton,
  useForm,
} from '../../components/kit'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putSystem, removeSystem } from '../../services/operations/equipment'

export function EquSys() {
  useAddButton(() => navigate('PutEquSys'))
  return (
    <PagedList of="system" rowHeight={60} query={{ GMT_CREAT$orderBy: 'DESC' }} reloadOn="refreshEquSys">
      {system => (
        <RecordCard onPress={() => navigate('PutEquSys', system)}>
          <Cell label="系统名称">{system.systemName}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

/**
 * Without parameters the form starts a new system, with them it changes the given one. `remove`
 * adapts the key: the delete button supplies `{ ID$eq: 5 }`, while `removeSystem` takes `{ id: 5
 * }`.
 */
export function PutEquSys({ params }: ScreenProps<'PutEquSys'>) {
  const form = useForm(putSystem, { id: null, systemName: null }, params)
  return (
    <Page
      buttons={
        <>
          <DeleteButton
            record={params}
            remove={({ ID$eq: id }, shown) => removeSystem({ id }, shown)}
            refreshes="refreshEquSys"
            {...deletionInForm}
          />
          <SaveButton save={form.save} refreshes="refreshEquSys" />
        </>
      }
    >
      <TextRow label="系统名称" {...form.text('systemName')} />
    </Page>
  )
}
