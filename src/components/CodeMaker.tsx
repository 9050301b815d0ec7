import { useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native'
import { Button } from './Button'
import { CodeSheet } from './CodeSheet'
import { Heading, Page } from './kit'
import { boxed, colors, pressed, sizes } from './theme'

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
  /** The lines that people read with the code. */
  caption: string[]
  form: keyof typeof captions
  /** The rows that tell what the code is for. */
  children: ReactNode
}

/** Shows a code for the wall, the shelf or the printer. */
export function CodeMaker({ text, caption, form, children }: CodeMakerProps) {
  const [codeColor, setCodeColor] = useState(codeColors.黑色)
  const [captionColor, setCaptionColor] = useState(captionColors.黑色字体)
  const [isShown, setIsShown] = useState(false)
  const { width, height } = useWindowDimensions()
  const isBeside = form === 'label' && width > height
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
      <CodeSheet
        text={isShown ? text : undefined}
        color={codeColor}
        isBeside={isBeside}
        // Cameras read light colours only when the code is large and nothing dark lies near it
        size={isBeside ? Math.min(width / 2, height) - 100 : Math.min(width - 100, height - 220)}
        onClose={() => setIsShown(false)}
      >
        {caption.map(line => (
          <Text key={line} {...boxed} selectable style={[captions[form], { color: captionColor }]}>
            {line}
          </Text>
        ))}
      </CodeSheet>
    </Page>
  )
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
  // the frames reach beyond the edge that the names stand on
  colors: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 4,
    paddingVertical: 8,
    paddingHorizontal: sizes.edge - 4,
    backgroundColor: colors.card,
  },
  frame: { padding: 2, borderWidth: 2, borderColor: colors.card, borderRadius: sizes.radius },
  chosen: { borderColor: colors.blue },
  color: {
    width: 75,
    lineHeight: 36,
    textAlign: 'center',
    fontSize: sizes.text,
    borderRadius: sizes.smallRadius,
    overflow: 'hidden',
  },
})

const captions = StyleSheet.create({
  station: { fontSize: 30, fontWeight: 'bold', textAlign: 'center' },
  label: { fontSize: 22, fontWeight: 'bold' },
  card: { fontSize: 16, lineHeight: 26, textAlign: 'center' },
})
