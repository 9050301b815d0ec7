/*
 * Edits the pictures of one stage and moves the project on when they are saved. Picked files go
 * through `addAt`, which lists them as unplaced while they upload and puts each key into `photos`
 * once it has arrived. `save` then writes the list and, after reading the project's stage afresh,
 * raises that stage if it is still behind. Uploading therefore happens before saving, and a
 * picture that is still unplaced is not part of what is saved.
 */
import { useRef, useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { IconButton } from '../../components/IconButton'
import { act, onlyIf, Page, SaveButton, step, still } from '../../components/kit'
import { Sending, Unsent } from '../../components/PictureStrip'
import { usePictures } from '../../components/saving/pictures'
import { colors, sizes } from '../../components/theme'
import { useUploads } from '../../components/uploads'
import { readRows } from '../../models'
import type { LocalPicture } from '../../platform/pictures'
import type { ProjectStages } from '../../records/kaizen'
import { deleteOssFile } from '../../services/objectStore'
import { putKaizen, putProject } from '../../services/operations/kaizen'
import { splitKeys, StagePicture, stages, type Stage } from './stages'

/** A picture on its way, or one that did not arrive, and the place for which it was taken. */
interface Unplaced {
  file: LocalPicture
  /**
   * The index planned when the file was picked. A retry starts from it again; if the list has
   * become shorter meanwhile, `slice` puts the picture at the end.
   */
  at: number
  hasFailed?: boolean
}

/** Saving the pictures of a stage brings the project to the next one. */
const editor = (stage: Stage, failure = '操作失败，请重新尝试') =>
  function StageGalleryEditor({ params }: { params: ProjectStages & { currentStage: number } }) {
    const photos = usePictures('project', params, stage.pictures, splitKeys)
    const keys = photos.pictures
    // Keys uploaded since this screen was opened. `drop` deletes the stored file for these alone;
    // a picture that came with the record just leaves the list. A ref is enough because nothing
    // drawn depends on it.
    const added = useRef(new Set<string>())
    const { pick, upload } = useUploads()
    const [unplaced, setUnplaced] = useState<readonly Unplaced[]>([])
    // Compares the file objects themselves, so a retry has to pass on the same object that is in
    // the list.
    const forget = (file: LocalPicture) => setUnplaced(now => now.filter(each => each.file !== file))

    /** Others may come and go while the pictures are on their way. */
    const addAt = async (first: number, files: readonly LocalPicture[]) => {
      // Counts on only when a picture arrives, so a failure leaves no gap. With `first` 2 and
      // three files of which the second fails, the first goes to 2 and the third to 3. The failed
      // one keeps its `at` of 3, so a later retry puts it between them, in the order picked.
      let place = first
      // A retried file is still in the list as failed. It is taken out before it is added again,
      // or it would show twice, once as failed and once as sending.
      const sent = files.map((file, index) => ({ file, at: first + index }))
      setUnplaced(now => [...now.filter(({ file }) => !files.includes(file)), ...sent])
      const uploads = files.map(file => upload(file, 'Kaizen'))
      for (const [index, file] of files.entries()) {
        // The uploads have all been started by now and run side by side. Waiting for them in the
        // order picked keeps that order in the list, even when a later file arrives first.
        const key = await uploads[index]
        if (!key) {
          setUnplaced(now => now.map(each => (each.file === file ? { ...each, hasFailed: true } : each)))
          continue
        }
        forget(file)
        // The function given to `change` may run later, when `place` has already moved on, so it
        // needs a constant of its own.
        const at = place++
        added.current.add(key)
        photos.change(now => [...now.slice(0, at), key, ...now.slice(at)])
      }
    }
    const pickAt = async (place: number) => addAt(place, await pick(Infinity))
    // `delete` answers true just when the key was in the set, so one test both forgets the key and
    // decides whether its file goes from the store. That deletion is not waited for.
    const drop = (key: string) => {
      photos.change(now => now.filter(each => each !== key))
      if (added.current.delete(key)) void deleteOssFile(key)
    }
    const save = () =>
      photos.save(async list => {
        // Without an answer nothing is written, since it would be unknown whether the stage has to
        // be raised. An answer without rows is different: the stage known from the parameters is
        // used.
        const projects = await readRows('oneKaizen', { ID$eq: params.kaizenId })
        if (!projects) return undefined
        // the project may have gone further since it was opened
        const { currentStage } = projects[0] ?? params
        // `indexOf` counts from 0 and stages count from 1, and saving leads one further, hence 2.
        // 定义 at index 0 gives 2; 控制 at index 4 gives 6, the value of `allSaved`.
        const next = stages.indexOf(stage) + 2
        const raise = onlyIf(
          still('oneKaizen', { ID$eq: params.kaizenId }, projects, 'currentStage'),
          step(putKaizen, { id: params.kaizenId, currentStage: next }),
        )
        // Pictures and stage are decided separately. Changing the pictures of 定义 in a project at
        // stage 4 writes the pictures alone, because 4 is not below 2; saving must not send a
        // project back.
        const steps = [
          ...(list ? [step(putProject, { id: params.id, [stage.pictures]: list.join(',') } as ProjectStages)] : []),
          ...(Number(currentStage ?? 0) < next ? raise : []),
        ]
        // Having nothing to write counts as success, so the button does not report a failure.
        return steps.length ? act(`${stage.name}图片`, steps) : { code: 200 }
      })
    return (
      <Page
        buttons={<SaveButton title="提交" save={save} failure={failure} refreshes={['refreshMyKaizen', 'refreshKz']} />}
      >
        {keys.length === 0 && (
          <View style={styles.first}>
            <IconButton icon="camera" label="添加图片" size={50} color={colors.blue} onPress={() => pickAt(0)} />
            <Text style={styles.hint}>点击拍照或者上传图片资料</Text>
          </View>
        )}
        {keys.map((key, index) => (
          <View key={key} style={styles.row}>
            <View style={styles.picture}>
              <StagePicture reference={key} />
            </View>
            <View>
              <IconButton icon="trash" label={`删除图片${index + 1}`} color={colors.red} onPress={() => drop(key)} />
              <IconButton
                icon="camera"
                label={index < keys.length - 1 ? `在图片${index + 1}后添加` : '添加图片'}
                color={colors.blue}
                onPress={() => pickAt(index + 1)}
              />
            </View>
          </View>
        ))}
        {unplaced.length > 0 && (
          <View style={styles.unplaced}>
            {unplaced.map(({ file, at, hasFailed }) =>
              hasFailed ? (
                <Unsent
                  key={file.path}
                  file={file}
                  size={120}
                  onRetry={() => void addAt(at, [file])}
                  onDrop={() => forget(file)}
                />
              ) : (
                <Sending key={file.path} file={file} size={120} />
              ),
            )}
          </View>
        )}
      </Page>
    )
  }

/**
 * The second argument of `editor` is the failure text. Passing `editor` straight to `stages.map`
 * would put the index there, so these are called one by one, and each index must match its name.
 */
export const EditDefine = editor(stages[0])
export const EditMeasure = editor(stages[1])
export const EditAnalysis = editor(stages[2], '操作失败，请重新操作')
export const EditImplement = editor(stages[3])
export const EditControl = editor(stages[4])

const styles = StyleSheet.create({
  first: { alignItems: 'center', gap: sizes.gap, paddingTop: '50%' },
  hint: { fontSize: sizes.text, color: colors.faint },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: sizes.edge, paddingTop: sizes.gap },
  picture: { flex: 1 },
  unplaced: { flexDirection: 'row', flexWrap: 'wrap', gap: sizes.gap, padding: sizes.edge },
})
