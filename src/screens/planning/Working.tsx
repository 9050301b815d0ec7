import type { ComponentProps } from 'react'
import { ActivityIndicator } from 'react-native'
import { Missing } from '../../components/kit'
import { colors } from '../../components/theme'

/** Stands in the place of what `useLoad` works out, which takes longer than a list. */
export const Working = (from: ComponentProps<typeof Missing>) => (
  <>
    <Missing {...from} />
    {from.busy && <ActivityIndicator style={{ padding: 24 }} color={colors.faint} />}
  </>
)
