import { useState } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import type { IconName } from '../Icon'
import { ImagePickerButton } from '../ImagePickerButton'
import { Picture } from '../Picture'
import { Unsent } from '../PictureStrip'
import type { LocalPicture } from '../../platform/pictures'
import { colors, sizes } from '../theme'
import { useUploads } from '../uploads'
import { Row } from './rows'

const size = 120

interface PictureRowProps {
  label: string
  /** What the picture is called where it is uploaded and updated: "照片". */
  noun: string
  icon?: IconName
  /** The folder of the feature in the object store. */
  folder: string
  value: string | null | undefined
  /** The picture before is still stored: call `deleteDroppedPictures` once the record is saved. */
  onChange: (reference: string) => void
}

/** The one picture of a record, which a next one replaces. */
export const PictureRow = ({ label, noun, icon, folder, value, onChange }: PictureRowProps) => {
  const { isUploading, upload } = useUploads()
  const [unsent, setUnsent] = useState<LocalPicture>()
  const replace = async (file: LocalPicture) => {
    setUnsent(undefined)
    const picture = await upload(file, folder)
    if (picture) onChange(picture)
    else setUnsent(file)
  }
  const choose = (path: string, name: string) => void replace({ path, name })
  return (
    <Row label={label} wraps>
      {value && <ImagePickerButton caption={`更新${noun}`} onFileUpload={choose} style={styles.update} />}
      <View style={styles.frame}>
        {unsent ? (
          <Unsent file={unsent} size={size} onRetry={() => void replace(unsent)} onDrop={() => setUnsent(undefined)} />
        ) : value ? (
          <Picture reference={value} size={size} icon={icon} />
        ) : (
          <ImagePickerButton caption={`上传${noun}`} onFileUpload={choose} />
        )}
        {isUploading && <ActivityIndicator color={colors.blue} style={StyleSheet.absoluteFill} />}
      </View>
    </Row>
  )
}

const styles = StyleSheet.create({
  update: { marginRight: sizes.edge },
  frame: {
    width: size,
    height: size,
    marginVertical: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.page,
  },
})
