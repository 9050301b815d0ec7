/*
 * Follows pictures from the choice through the upload to the saved record, and checks when a
 * stored file is deleted. Choosing and storing are mocked: `add` decides which files are offered,
 * and `stored` keeps a resolver for each upload, so the tests can finish uploads in any order or
 * let them fail. Form shows the strip with a save button, while the later tests use the real
 * screens for an instruction and a person. Deletions collect in `deleted`, which is cleared before
 * each test together with the toasts.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { Text } from 'react-native'
import { SaveButton } from '../../src/components/kit'
import { OverlayHost } from '../../src/components/OverlayHost'
import { PictureStrip } from '../../src/components/PictureStrip'
import { useUploads } from '../../src/components/uploads'
import { choosePictures, type ChosenPicture } from '../../src/platform/pictures'
import { EditMyInfo } from '../../src/screens/profile/EditMyInfo'
import { EditWi } from '../../src/screens/production/instructions'
import * as objectStore from '../../src/services/objectStore'
import * as pictures from '../../src/services/pictures'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent, signIn } from '../backend'

jest.mock('../../src/platform/pictures', () => ({
  hasCamera: () => true,
  choosePictures: jest.fn(),
  // Taking a picture brings none here, which leads to the advice about the system settings in the
  // last test.
  takePicture: async () => undefined,
  shrink: async ({ uri, fileName }: ChosenPicture) => ({ path: uri, name: fileName }),
}))

const stored = new Map<string, (reference?: string) => void>()
// Each upload stays pending until its resolver is called with a reference, or with undefined for a
// failure. Resolvers are kept by file name, so a second try replaces the one of the first.
jest.spyOn(pictures, 'storePicture').mockImplementation(({ name }) => new Promise(resolve => stored.set(name, resolve)))
const deleted = jest.spyOn(objectStore, 'deleteOssFile').mockResolvedValue()
const toasts: string[] = []
setToastDisplay(text => toasts.push(text))

/**
 * Stays undefined until a save gets through, which shows whether the button was held back.
 */
let saved: string[] | undefined

function Form({ start }: { start: string[] }) {
  const [held, setHeld] = useState(start)
  return (
    <>
      <PictureStrip pictures={held} onChange={setHeld} folder="Andon" max={4} />
      <Text testID="list">{held.join(' ')}</Text>
      <Text>{useUploads().isUploading ? '上传中' : '可以保存'}</Text>
      <SaveButton save={async () => void (saved = held)} />
      <OverlayHost />
    </>
  )
}

const list = () => screen.getByTestId('list').props.children
const add = async (...names: string[]) => {
  const files = names.map(name => ({ fileName: name, uri: `file:///${name}` }))
  // Respects the number the strip asks for: with one picture held and a maximum of 4, three of the
  // four offered files are taken.
  jest.mocked(choosePictures).mockImplementation(async atMost => files.slice(0, atMost))
  await fireEvent.press(screen.getByLabelText('添加图片'))
  await fireEvent.press(screen.getByText('图片库'))
}

beforeAll(signIn)
beforeEach(() => {
  deleted.mockClear()
  // Emptied in place, because the toast display goes on writing into this very array.
  toasts.length = 0
})

test('uploads keep the order in which they were chosen, and only a picture of this visit is deleted at once', async () => {
  await render(<Form start={['old.jpg']} />)
  await add('a', 'b', 'c', 'one too many')
  expect(screen.queryByLabelText('添加图片')).toBeNull()
  expect(screen.getByText('上传中')).toBeTruthy()
  await fireEvent.press(screen.getByText('确定'))
  // While uploads are running the button does not save, as the list still lacks their references.
  expect(saved).toBeUndefined()

  // This picture was there before the visit. It leaves the list but is not deleted, since the
  // stored record may still show it.
  await fireEvent.press(screen.getByLabelText('删除图片1'))
  await act(async () => {
    // The second upload ends before the first, and yet the list has to read a, b.
    stored.get('b')!('b.jpg')
    stored.get('a')!('a.jpg')
  })
  await act(async () => stored.get('c')!(undefined))
  expect(list()).toBe('a.jpg b.jpg')
  expect(toasts).toEqual(['图片上传失败，请重新尝试'])
  expect(screen.getByText('可以保存')).toBeTruthy()
  // what could not be sent waits for another try
  await fireEvent.press(screen.getByText('确定'))
  expect(saved).toBeUndefined()
  expect(toasts.at(-1)).toBe('“图片”上传失败，请重新上传或删除')
  await fireEvent.press(screen.getByLabelText('重新上传'))
  await act(async () => stored.get('c')!('c.jpg'))
  await fireEvent.press(screen.getByText('确定'))
  // The repeated upload has kept its place at the end.
  expect(saved).toEqual(['a.jpg', 'b.jpg', 'c.jpg'])
  toasts.length = 0
  expect(deleted).not.toHaveBeenCalled()

  await fireEvent.press(screen.getByLabelText('删除图片1'))
  expect(list()).toBe('b.jpg c.jpg')
  // The picture was uploaded during this visit, so it is deleted as soon as it is removed and does
  // not wait for a save.
  expect(deleted.mock.calls).toEqual([['a.jpg']])
})

test('a picture that arrives after its form has closed is deleted', async () => {
  const { unmount } = await render(<Form start={[]} />)
  await add('late')
  await unmount()
  // After the form has closed no list can take up the reference, so the file would remain in the
  // store without an owner.
  await act(async () => stored.get('late')!('late.jpg'))
  expect(deleted.mock.calls).toEqual([['late.jpg']])
})

describe('a picture that its record no longer shows is deleted once that is saved:', () => {
  // Saves against a backend that answers with the given code and returns all deletions since the
  // test began, not just those of this save.
  const save = async (code: number) => {
    backend(() => ({ code }))
    await fireEvent.press(screen.getByText('确定'))
    return deleted.mock.calls.flat()
  }

  test('the photo of an instruction', async () => {
    await render(<EditWi params={{ id: 1, keyPointPics: '["a.jpg","b.jpg"]' }} />)
    await fireEvent.press(screen.getByLabelText('删除图片1'))
    // A refused save leaves the record as it was, so it still shows a.jpg and the file must stay.
    expect(await save(500)).toEqual([])
    expect(await save(200)).toEqual(['a.jpg'])
  })

  test('the head picture of a person', async () => {
    await render(
      <>
        <EditMyInfo params={{ id: 1, headImgUrl: 'old.jpg' }} />
        <OverlayHost />
      </>,
    )
    // The head picture has not changed, so saving must not delete it.
    expect(await save(200)).toEqual([])
    jest.mocked(choosePictures).mockResolvedValue([{ fileName: 'new', uri: 'file:///new' }])
    await fireEvent.press(screen.getByLabelText('更新头像'))
    await fireEvent.press(screen.getByText('图片库'))
    await act(async () => stored.get('new')!('new.jpg'))
    expect(await save(500)).toEqual([])
    // The old file goes only when the record is known to show the new one.
    expect(await save(200)).toEqual(['old.jpg'])
  })
})

test('photos that two people add to one instruction both stay, and what either took away is gone', async () => {
  const params = { id: 1, keyPointPics: '["a.jpg","b.jpg","c.jpg"]' }
  await render(
    <>
      <EditWi params={params} />
      <OverlayHost />
    </>,
  )
  await add('mine')
  await act(async () => stored.get('mine')!('mine.jpg'))
  await fireEvent.press(screen.getByLabelText('删除图片2'))
  // Meanwhile the other person has removed a.jpg and added hers.jpg, which the form learns only
  // when it reads the record again for the save.
  backend(() => ({ code: 200, dataSource: [{ ...params, keyPointPics: '["b.jpg","c.jpg","hers.jpg"]' }] }))
  await fireEvent.press(screen.getByText('确定'))
  const changes = sent.filter(({ method }) => method === 'PUT').map(({ body }) => body)
  // Both changes are applied to the common start a, b, c: a was removed by her and b by the user,
  // so c remains, followed by the user's addition and then hers. Sending the form's own list would
  // bring back a and lose hers.
  expect(changes).toEqual([{ id: 1, keyPointPics: '["c.jpg","mine.jpg","hers.jpg"]' }])
})

test('without the camera’s permission the user learns what to do', async () => {
  await render(<Form start={[]} />)
  await fireEvent.press(screen.getByLabelText('添加图片'))
  await fireEvent.press(screen.getByText('拍照'))
  expect(toasts).toEqual([expect.stringContaining('请在系统设置中允许')])
})
