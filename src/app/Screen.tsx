import { createElement, memo, type ReactNode } from 'react'
import { KeyboardAvoidingView, StyleSheet } from 'react-native'
import { useHeaderHeight } from '../components/Header'
import { useInsets } from '../components/insets'
import { useLayers } from '../components/overlays'
import { ScreenIsShown, ScreenKey } from '../components/screenContext'
import { colors } from '../components/theme'
import { Shield } from '../platform/Shield'
import { Catch } from './Catch'
import { ToCome } from './ToCome'
import { useLater } from './useLater'
import { Waiting } from './Waiting'

type Load = () => Promise<(props: { params: never }) => ReactNode>

interface ScreenProps {
  /** Under which the header bar finds what the screen says. */
  id: string
  /** Missing while the screen is still to be built. */
  load?: Load
  params?: object
  isShown: boolean
  onBack?: () => void
}

/** The place of one screen, below the header bar. */
export function Screen({ id, load, params, isShown, onBack }: ScreenProps) {
  const { top, left, right } = useInsets()
  const height = useHeaderHeight(id)
  const isTop = useLayers().length === 0 && isShown
  return (
    <ScreenKey value={id}>
      <ScreenIsShown value={isShown}>
        <KeyboardAvoidingView
          behavior="padding"
          style={[styles.screen, { paddingTop: top + height, paddingLeft: left, paddingRight: right }]}
        >
          <Shield isTop={isTop} style={styles.fill}>
            <Catch onBack={onBack}>{load ? <Loaded load={load} params={params} /> : <ToCome onBack={onBack} />}</Catch>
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
