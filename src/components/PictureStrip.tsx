import { useContext, useEffect, useRef, useState } from 'react'
import { ActivityIndicator, Pressable, ScrollView, StyleSheet, View } from 'react-native'
import type { LocalPicture } from '../platform/pictures'
import { deleteOssFile } from '../services/objectStore'
import { Icon } from './Icon'
import { useFault } from './faults'
import { Picture } from './Picture'
import { PictureViewer } from './PictureViewer'
import { RowsMoved } from './screenContext'
import { colors, pressed, sizes } from './theme'
import { useUploads } from './uploads'

interface PictureStripProps {
  /** The references that a record holds; `readPictures` takes them from its text. */
  pictures: readonly string[]
  /**
   * Without it the strip only shows. Removing a picture that the record already had deletes nothing yet:
   * call `deleteDroppedPictures` once the record is saved.
   */
  onChange?: (pictures: string[]) => void
  /** The folder of the feature in the object store. */
  folder?: string
  max?: number
  size?: number
}

export function PictureStrip({ pictures, onChange, folder = '', max = Infinity, size = 80 }: PictureStripProps) {
  const [open, setOpen] = useState<number>()
  /** What was chosen and is not stored yet. */
  const [pending, setPending] = useState<readonly LocalPicture[]>([])
  const [failed, setFailed] = useState<readonly LocalPicture[]>([])
  const { pick, upload } = useUploads()
  const added = useRef(new Set<string>())
  // two uploads may end before the next drawing: each has to see what the other one added
  const latest = useRef(pictures)
  useEffect(() => {
    latest.current = pictures
  }, [pictures])

  const change = (next: string[]) => {
    latest.current = next
    onChange?.(next)
  }
  const drop = (file: LocalPicture) => {
    setPending(files => files.filter(each => each !== file))
    setFailed(files => files.filter(each => each !== file))
  }
  const send = async (chosen: readonly LocalPicture[]) => {
    setFailed(files => files.filter(each => !chosen.includes(each)))
    // they travel together, and come to stand in the order in which they were chosen
    const uploads = chosen.map(file => upload(file, folder))
    for (const [at, file] of chosen.entries()) {
      const picture = await uploads[at]
      if (!picture) {
        setFailed(files => [...files, file])
        continue
      }
      drop(file)
      added.current.add(picture)
      change([...latest.current, picture])
    }
  }
  const add = async () => {
    const chosen = await pick(room)
    setPending(files => [...files, ...chosen])
    await send(chosen)
  }
  const onMove = useContext(RowsMoved)
  const remove = (picture: string) => {
    onMove()
    change(latest.current.filter(each => each !== picture))
    if (added.current.delete(picture)) void deleteOssFile(picture)
  }

  const room = max - pictures.length - pending.length
  const tile = [styles.tile, { width: size, height: size }]
  const tiles = (
    <>
      {pictures.map((picture, index) => (
        <View key={picture}>
          <Pressable role="button" aria-label={`查看图片${index + 1}`} onPress={() => setOpen(index)} style={pressed}>
            <Picture reference={picture} size={size} />
          </Pressable>
          {onChange && <Remove label={`删除图片${index + 1}`} size={size} onPress={() => remove(picture)} />}
        </View>
      ))}
      {pending.map(file =>
        failed.includes(file) ? (
          <Unsent key={file.path} file={file} size={size} onRetry={() => void send([file])} onDrop={() => drop(file)} />
        ) : (
          <Sending key={file.path} file={file} size={size} />
        ),
      )}
      {onChange && room > 0 && (
        <Pressable
          role="button"
          aria-label="添加图片"
          onPress={() => void add()}
          style={state => [tile, styles.add, pressed(state)]}
        >
          <Icon name="camera" size={size / 2.5} color={colors.faint} />
        </Pressable>
      )}
      <PictureViewer pictures={pictures} at={open} onClose={() => setOpen(undefined)} />
    </>
  )
  // who adds pictures always sees where
  if (onChange) return <View style={[styles.strip, styles.lines]}>{tiles}</View>
  return (
    <ScrollView
      horizontal
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.strip}
    >
      {tiles}
    </ScrollView>
  )
}

interface SendingProps {
  file: LocalPicture
  size: number
}

/** A picture on its way. */
export const Sending = ({ file, size }: SendingProps) => (
  <View aria-label="正在上传" style={[styles.tile, { width: size, height: size }]}>
    <Picture reference={file.path} size={size} />
    <ActivityIndicator color={colors.card} style={[StyleSheet.absoluteFill, styles.waiting]} />
  </View>
)

interface UnsentProps extends SendingProps {
  onRetry: () => void
  onDrop: () => void
}

/** A picture that could not be uploaded. No form leaves it behind. */
export function Unsent({ file, size, onRetry, onDrop }: UnsentProps) {
  useFault('图片', '上传失败，请重新上传或删除')
  return (
    <View>
      <Pressable
        role="button"
        aria-label="重新上传"
        onPress={onRetry}
        style={state => [styles.tile, { width: size, height: size }, pressed(state)]}
      >
        <Picture reference={file.path} size={size} />
        <View style={[StyleSheet.absoluteFill, styles.waiting]}>
          <Icon name="cw" size={28} color={colors.card} />
        </View>
      </Pressable>
      <Remove label="删除未上传的图片" size={size} onPress={onDrop} />
    </View>
  )
}

const Remove = ({ label, size, onPress }: { label: string; size: number; onPress: () => void }) => {
  // a touch in the middle of a small picture is not meant for it
  const corner = Math.min(sizes.touch, size / 2 + 4)
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={[styles.remove, { width: corner, height: corner }]}
    >
      <View style={styles.mark}>
        <Icon name="cross" size={16} color={colors.card} />
      </View>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  strip: { gap: sizes.gap, paddingVertical: 8 },
  lines: { flexDirection: 'row', flexWrap: 'wrap', maxWidth: '100%' },
  tile: { borderRadius: sizes.smallRadius, overflow: 'hidden' },
  waiting: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.dim },
  add: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.border,
  },
  remove: { position: 'absolute', top: -8, right: -8, alignItems: 'flex-end' },
  mark: { backgroundColor: colors.red, borderRadius: 11, padding: 3 },
})
