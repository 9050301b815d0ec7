import { isCode, readAnyCode, readCode, writeCode } from '../../src/records/codes'

// Labels that hang in the plant: these texts must never change
const printed = [
  [
    writeCode('station', { workFlag: null, isHead: 1, opStation: '装配一', lineId: 601 }),
    '{"lineId":601,"opStation":"装配一","isHead":1,"workFlag":null,"qrcodeType":1}',
  ],
  [
    writeCode('rawMaterial', { lineId: null, locationNb: 'RM-01', materialNb: 'M100' }),
    '{"lineId":null,"locationNb":"RM-01","materialNb":"M100","qrcodeType":4}',
  ],
  [
    writeCode('tool', { lineId: null, locationNb: 'TJ-01', materialNb: 'T7', materailName: '夹具' }),
    '{"lineId":null,"locationNb":"TJ-01","materialNb":"T7","materailName":"夹具","qrcodeType":12}',
  ],
  [writeCode('equipment', { equipmentId: 5, equipmentName: undefined }), '{"equipmentId":5,"qrcodeType":8}'],
  [
    writeCode('person', {
      id: 'u1',
      name: '李晓燕',
      department: '总装',
      ImageUrl: 'a/b.jpg',
      date: '2027-01-01T00:00:00.000Z',
    }),
    '{"id":"u1","name":"李晓燕","department":"总装","ImageUrl":"a/b.jpg","date":"2027-01-01T00:00:00.000Z","qrcodeType":10}',
  ],
  [writeCode('meetingCheckIn', { id: 3, date: '2027-01-01' }), '{"id":3,"date":"2027-01-01"}'],
]

test('codes are written as they always were', () => {
  for (const [text, expected] of printed) expect(text).toBe(expected)
})

test('only the text of an object is a code', () => {
  for (const text of ['', 'https://example.com', '装配', '6901234567892', '[1]', 'null', '"3"', '{"id":']) {
    expect(readAnyCode(text)).toBeUndefined()
  }
  expect(readAnyCode('{"id":3}')).toEqual({ id: 3 })
})

test('a code is taken for its own kind, with the number as text too', () => {
  const old = '{"trainNb":"T-1","qrcodeType":"11"}'
  expect(readCode('train', old)).toEqual({ trainNb: 'T-1', qrcodeType: '11' })
  expect(readCode('station', old)).toBeUndefined()
  expect(isCode('meetingCheckIn', {})).toBe(false)
})
