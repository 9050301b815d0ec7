import { createElement, memo, useReducer, type ReactNode } from 'react'
import { KeyboardAvoidingView, StyleSheet } from 'react-native'
import { useInsets } from '../components/insets'
import { useLayers } from '../components/overlays'
import { RowsMoved, ScreenIsShown, ScreenKey } from '../components/screenContext'
import { colors } from '../components/theme'
import { Shield } from '../platform/Shield'
import { Catch } from './Catch'
import { HeaderBar } from './HeaderBar'
import type { Route } from './routes/route'
import { useLater } from '../components/useLater'
import { Waiting } from './Waiting'

type Load = () => Promise<(props: { params: never }) => ReactNode>

interface ScreenProps {
  /** Under which the header bar finds what the screen says. */
  id: string
  row: Route<never>
  params?: object
  isShown: boolean
  /** Missing for the tabs. */
  onBack?: () => void
}

/** One screen with its header bar: both come and go together. */
export function Screen({ id, row, params, isShown, onBack }: ScreenProps) {
  const { left, right } = useInsets()
  const isTop = useLayers().length === 0 && isShown
  const [moves, onMove] = useReducer((count: number) => count + 1, 0)
  return (
    <ScreenKey value={id}>
      <ScreenIsShown value={isShown}>
        <KeyboardAvoidingView behavior="padding" style={styles.screen}>
          <Shield isTop={isTop} style={styles.fill}>
            <HeaderBar id={id} row={row} params={params} onBack={onBack} />
            <Shield moves={moves} style={[styles.fill, { paddingLeft: left, paddingRight: right }]}>
              <Catch onBack={onBack}>
                <RowsMoved value={onMove}>{row.screen && <Loaded load={row.screen} params={params} />}</RowsMoved>
              </Catch>
            </Shield>
          </Shield>
        </KeyboardAvoidingView>
      </ScreenIsShown>
    </ScreenKey>
  )
}

/** Drawn again only for new parameters, not when another screen opens or closes above it. */
const Loaded = memo(({ load, params }: { load: Load; params?: object }) => {
  const Content = useLater(load)
  return Content ? createElement(Content, { params: params as never }) : <Waiting />
})

const styles = StyleSheet.create({ fill: { flex: 1 }, screen: { flex: 1, backgroundColor: colors.page } })
