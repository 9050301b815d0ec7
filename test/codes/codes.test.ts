/*
 * Guards the text of the QR codes in both directions. Each kind has one sample text, from which
 * the test of writing takes the content and expects the identical text back. The tests of reading
 * check what counts as a code at all and how a kind is recognised. The names of the keys, their
 * case and their order are part of the text.
 */
import { type CodeName, isCode, readAnyCode, readCode, writeCode } from '../../src/records/codes'

// Labels that hang in the plant, and what other systems read: these texts must never change
const printed: Record<CodeName, string> = {
  station: '{"lineId":601,"opStation":"装配一","isHead":1,"workFlag":null,"qrcodeType":1}',
  finishedGoods: '{"lineId":601,"locationNb":"C-01","materialNb":"M1","qrcodeType":2}',
  semiFinished: '{"lineId":601,"locationNb":"B-01","materialNb":"M1","qrcodeType":3}',
  rawMaterial: '{"lineId":null,"locationNb":"RM-01","materialNb":"M1","qrcodeType":4}',
  consumables: '{"lineId":null,"locationNb":"E-01","materialNb":"M1","qrcodeType":5}',
  lineSide: '{"lineId":601,"locationNb":7,"materialNb":"M1","qrcodeType":6}',
  returnedGoods: '{"lineId":null,"locationNb":"R-01","materialNb":"M1","qrcodeType":7}',
  equipment: '{"equipmentId":5,"equipmentName":"焊机","qrcodeType":8}',
  meetingRoom: '{"roomId":1,"roomName":"启明","qrcodeType":9}',
  person: '{"id":"u1","name":"李晓燕","department":"总装","ImageUrl":"a/b.jpg","date":"2027-01-01","qrcodeType":10}',
  train: '{"trainNb":"T-1","qrcodeType":11}',
  tool: '{"lineId":null,"locationNb":"TJ-01","materialNb":"T7","materailName":"夹具","qrcodeType":12}',
  carePoint: '{"ecListId":3,"qrcodeType":13}',
  purchaseOrder: '{"purOrderNb":"PO-1","deliveryAmount":20,"qrcodeType":14}',
  incomingFlow: '{"id":3,"qrcodeType":15}',
  trace: '{"id":3,"materialNb":"M1","lineId":601,"qrcodeType":16}',
  meetingCheckIn: '{"id":3,"date":"2027-01-01"}',
  defectLabel:
    '{"lineId":601,"materialNb":"M1","materialName":"水泵","defectType":"外观","defectDisc":"划伤","defectTime":1798761600000}',
}

test('codes are written as they always were', () => {
  for (const [name, text] of Object.entries(printed)) {
    // The number is taken out, so writeCode() has to add the right one by itself, or none for the
    // two kinds that carry none.
    const { qrcodeType: _, ...content } = JSON.parse(text)
    // Reversed, so that the order in the result can only come from writeCode() and not from the
    // caller.
    const inAnyOrder = Object.fromEntries(Object.entries(content).reverse())
    expect(writeCode(name as CodeName, inAnyOrder)).toBe(text)
  }
  // An undefined field is left out, whereas null is written, as for workFlag above.
  expect(writeCode('equipment', { equipmentId: 5, equipmentName: undefined })).toBe('{"equipmentId":5,"qrcodeType":8}')
})

test('only the text of an object is a code', () => {
  // Some of these are valid JSON, such as a bare number, a list or null, and still no codes. The
  // last one breaks off and must give undefined instead of an error.
  for (const text of ['', 'https://example.com', '装配', '6901234567892', '[1]', 'null', '"3"', '{"id":']) {
    expect(readAnyCode(text)).toBeUndefined()
  }
  // Reading does not need a qrcodeType.
  expect(readAnyCode('{"id":3}')).toEqual({ id: 3 })
})

test('a code is taken for its own kind, with the number as text too', () => {
  const old = '{"trainNb":"T-1","qrcodeType":"11"}'
  // The number comes back as the text it was and is not converted.
  expect(readCode('train', old)).toEqual({ trainNb: 'T-1', qrcodeType: '11' })
  expect(readCode('station', old)).toBeUndefined()
  // A code for checking in to a meeting has no number to be known by, so an empty object must not
  // pass for one.
  expect(isCode('meetingCheckIn', {})).toBe(false)
})
