import { useEffect, useRef } from 'react'
import {
  Keyboard,
  Platform,
  ScrollView,
  StyleSheet,
  TextInput,
  type ScrollViewInstance,
  type ScrollViewProps,
} from 'react-native'
import { sending, useFormKey } from './faults'

/**
 * Rows with fields to fill in, which rest while they are being sent. The screen or panel around them ends at the keyboard;
 * an iPhone then leaves the field below it until something is typed, so this brings it into view.
 */
export function FormScroll({ contentContainerStyle, ...props }: ScrollViewProps) {
  const scroller = useRef<ScrollViewInstance>(null)
  const isSending = sending.use(useFormKey())
  useEffect(() => {
    if (isSending) Keyboard.dismiss()
  }, [isSending])
  useEffect(() => {
    if (Platform.OS !== 'ios') return
    const subscription = Keyboard.addListener('keyboardDidShow', () => {
      const field = TextInput.State.currentlyFocusedInput()
      const view = scroller.current
      if (!field || !view?.contains(field)) return
      const hidden = field.getBoundingClientRect().bottom + 12 - view.getBoundingClientRect().bottom
      if (hidden > 0) view.scrollTo({ y: view.scrollTop + hidden })
    })
    return () => subscription.remove()
  }, [])
  return (
    <ScrollView
      ref={scroller}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="interactive"
      contentContainerStyle={[contentContainerStyle, isSending && styles.resting]}
      {...props}
    />
  )
}

const styles = StyleSheet.create({ resting: { pointerEvents: 'none' } })
