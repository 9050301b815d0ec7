import { useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native'
import { Button } from './Button'
import { Overlay } from './Overlay'
import { QrCode } from './QrCode'
import { Heading, Page } from './records'
import { colors, pressed, sizes } from './theme'

const codeColors = {
  黑色: '#000',
  粉色: '#FFC0CB',
  红色: '#f5222d',
  绿色: '#008000',
  蓝色: '#0000FF',
  橙色: '#FFA500',
  紫色: '#800080',
}

const captionColors = {
  黑色字体: '#000',
  蓝色字体: '#0000FF',
  红色字体: '#f5222d',
  绿色字体: '#008000',
  紫色字体: '#800080',
  粉色字体: '#FFC0CB',
  橙色字体: '#FFA500',
}

interface CodeMakerProps {
  /** What the code says; nothing as long as something is missing that it needs. */
  text: string | undefined
  /** What people read beside the code or below it. */
  caption: string[]
  /** `big` fills the width, with the caption below; `label` puts the caption at the right, `card` below. */
  form: 'big' | 'label' | 'card'
  /** The rows that tell what the code is for. */
  children: ReactNode
}

/** Shows a code for the wall, the shelf or the printer. */
export function CodeMaker({ text, caption, form, children }: CodeMakerProps) {
  const [codeColor, setCodeColor] = useState(codeColors.黑色)
  const [captionColor, setCaptionColor] = useState(captionColors.黑色字体)
  const [isShown, setIsShown] = useState(false)
  const close = () => setIsShown(false)
  return (
    <Page buttons={<Button title="生成二维码" disabled={!text} onPress={() => setIsShown(true)} />}>
      {children}
      <Heading>选择二维码颜色：</Heading>
      <Colors
        colors={codeColors}
        chosen={codeColor}
        onChoose={setCodeColor}
        look={color => ({ backgroundColor: color, color: color === codeColors.橙色 ? '#000' : '#fff' })}
      />
      <Heading>选择字体颜色：</Heading>
      <Colors colors={captionColors} chosen={captionColor} onChoose={setCaptionColor} look={color => ({ color })} />
      <Overlay visible={isShown && !!text} place="full" onClose={close}>
        <View style={styles.sheet}>
          <Pressable role="button" aria-label="关闭" onPress={close} style={styles.blank} />
          <View style={form === 'label' ? styles.label : styles.card}>
            <Code text={text ?? ''} color={codeColor} isBig={form === 'big'} />
            <View style={form === 'label' && styles.beside}>
              {caption.map(line => (
                <Text key={line} selectable style={[styles[`${form}Caption`], { color: captionColor }]}>
                  {line}
                </Text>
              ))}
            </View>
          </View>
          <Pressable tabIndex={-1} aria-hidden onPress={close} style={styles.blank} />
        </View>
      </Overlay>
    </Page>
  )
}

function Code({ isBig, ...code }: { text: string; color: string; isBig: boolean }) {
  const { width, height } = useWindowDimensions()
  // on a screen that lies the caption needs its room below
  return <QrCode {...code} size={isBig ? Math.min(width - 100, height - 220) : Math.min(width, height) / 3} />
}

interface ColorsProps {
  colors: Record<string, string>
  chosen: string
  onChoose: (color: string) => void
  look: (color: string) => { color: string; backgroundColor?: string }
}

const Colors = ({ colors: all, chosen, onChoose, look }: ColorsProps) => (
  <View role="radiogroup" style={styles.colors}>
    {Object.entries(all).map(([name, color]) => {
      const { backgroundColor, color: ink } = look(color)
      return (
        <Pressable
          key={name}
          role="radio"
          aria-checked={color === chosen}
          onPress={() => onChoose(color)}
          style={state => [styles.frame, color === chosen && styles.chosen, pressed(state)]}
        >
          <Text style={[styles.color, { backgroundColor, color: ink }]}>{name}</Text>
        </Pressable>
      )
    })}
  </View>
)

const styles = StyleSheet.create({
  colors: { flexDirection: 'row', flexWrap: 'wrap', gap: 4, padding: 6, backgroundColor: colors.card },
  frame: { padding: 2, borderWidth: 2, borderColor: colors.card, borderRadius: sizes.radius },
  chosen: { borderColor: colors.blue },
  color: {
    width: 75,
    lineHeight: 36,
    textAlign: 'center',
    fontSize: sizes.text,
    borderRadius: sizes.radius / 2,
    overflow: 'hidden',
  },
  sheet: { flex: 1, backgroundColor: '#fff' },
  blank: { flex: 1, minHeight: sizes.touch },
  card: { alignItems: 'center', gap: 16, paddingHorizontal: 16 },
  label: { flexDirection: 'row', alignItems: 'center', alignSelf: 'center', gap: 12, paddingHorizontal: 16 },
  beside: { flexShrink: 1, gap: 4 },
  bigCaption: { fontSize: 30, fontWeight: 'bold', textAlign: 'center' },
  labelCaption: { fontSize: 22, fontWeight: 'bold' },
  cardCaption: { fontSize: 16, lineHeight: 26, textAlign: 'center' },
})
