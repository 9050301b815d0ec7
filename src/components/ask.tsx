/*
 * Puts a question to the user as a layer and hands the answer back as a promise. `ask` builds the
 * dialog and gives it to `putLayer` under a new key; a pressed button or leaving the layer then
 * goes through one function, which drops the layer and resolves. `isSure` stands on top of it and
 * narrows the index to yes or no.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Shield } from '../platform/Shield'
import { anotherTap } from '../platform/shieldProps'
import { OverlayPanel } from './Overlay'
import { dropLayer, newLayerKey, putLayer } from './overlays'
import { colors, pressed, sizes } from './theme'

export interface Question {
  /**
   * Also what the dialog is called for screen readers; left out, it is 温馨提示.
   */
  title?: string
  /**
   * An empty one draws no line at all.
   */
  message?: string
  /** The last one is the answer that does something. */
  buttons?: readonly string[]
  /** A tap beside the dialog closes it too. */
  isOptional?: boolean
}

/**
 * Shows a dialog, which only its buttons close, and resolves to the index of the one pressed; to -1 when the user has
 * gone elsewhere without an answer, by a message that he tapped for instance.
 */
export const ask = ({ title = '温馨提示', message, buttons = ['确定'], isOptional }: Question) =>
  new Promise<number>(resolve => {
    const key = newLayerKey()
    // Every way out passes here, so no answer leaves its layer behind. A promise settles once: a
    // second call cannot change the index that the caller gets.
    const answer = (index: number) => {
      dropLayer(key)
      resolve(index)
    }
    // -1 is the index of no button, so a caller that compares with one takes it for a no.
    const leave = () => answer(-1)
    // Without `isOptional` neither the panel nor the layer gets a way to close, but `leave` is
    // handed over in both cases, so that the promise can still settle.
    const close = isOptional ? leave : undefined
    // One or two buttons share a row in equal widths and the last stands out; from three on they
    // are stacked and none does. Their texts are the keys, so they must differ within a question.
    const content = (
      <OverlayPanel place="center" onClose={close}>
        <View role="dialog" aria-label={title}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          {!!message && <Text style={styles.message}>{message}</Text>}
          <Shield isTop lasts={anotherTap} style={[styles.buttons, buttons.length > 2 && styles.column]}>
            {buttons.map((text, index) => (
              <Pressable
                key={text}
                role="button"
                onPress={() => answer(index)}
                style={state => [
                  styles.button,
                  buttons.length < 3 && styles.share,
                  index > 0 && (buttons.length < 3 ? styles.rule : styles.topRule),
                  pressed(state),
                ]}
              >
                <Text style={[styles.text, index === buttons.length - 1 && buttons.length < 3 && styles.main]}>
                  {text}
                </Text>
              </Pressable>
            ))}
          </Shield>
        </View>
      </OverlayPanel>
    )
    putLayer({ key, content, close, leave })
  })

/**
 * The question is spread last, so its own `buttons` replace these two. Whatever they say, only the
 * second one, index 1, counts as yes; leaving gives -1 and so false.
 */
export const isSure = async (question: Question) => (await ask({ buttons: ['稍后再说', '确定'], ...question })) === 1

const styles = StyleSheet.create({
  title: {
    color: colors.text,
    fontSize: sizes.title,
    fontWeight: '600',
    textAlign: 'center',
    padding: 20,
    paddingBottom: 8,
  },
  message: { color: colors.label, fontSize: sizes.text, lineHeight: 22, textAlign: 'center', paddingHorizontal: 20 },
  buttons: { flexDirection: 'row', marginTop: 20, borderTopWidth: sizes.hairline, borderColor: colors.line },
  rule: { borderLeftWidth: sizes.hairline, borderColor: colors.line },
  topRule: { borderTopWidth: sizes.hairline, borderColor: colors.line },
  column: { flexDirection: 'column' },
  button: { minHeight: 50, alignItems: 'center', justifyContent: 'center', padding: 8 },
  share: { flex: 1 },
  text: { color: colors.label, fontSize: sizes.large },
  main: { color: colors.link, fontWeight: '600' },
})
