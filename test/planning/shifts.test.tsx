import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { EditShiftArrange } from '../../src/screens/planning/shifts/detail'
import { setToastDisplay } from '../../src/services/toast'
import { backend, signIn, writes } from '../backend'

const toast = jest.fn()
beforeAll(() => {
  signIn()
  setToastDisplay(toast)
})

const night = {
  id: 5,
  orgName: '水泵总装线',
  shiftTeam: '乙',
  scheduleDay: '2027-01-20',
  shiftNb: 3,
  shiftStart: '2027-01-20 20:00:00',
  shiftEnd: '2027-01-21 08:00:00',
}

test('a shift over midnight is changed as it was typed, and nothing else of it', async () => {
  backend()
  await render(<EditShiftArrange params={night} />)
  await fireEvent.changeText(screen.getByLabelText('起始时间'), '2027-01-20 19:30')
  await fireEvent.changeText(screen.getByLabelText('结束时间'), '2027-01-20 6:45')
  await fireEvent.press(screen.getByText('确定'))
  await waitFor(() => expect(toast).toHaveBeenCalledWith('结束时间须晚于起始时间', expect.anything()))
  await fireEvent.changeText(screen.getByLabelText('结束时间'), '2027-01-21 6:45')
  await fireEvent.press(screen.getByText('确定'))
  const times = { shiftStart: new Date(2027, 0, 20, 19, 30), shiftEnd: new Date(2027, 0, 21, 6, 45) }
  const body = { id: 5, shiftStart: times.shiftStart.toISOString(), shiftEnd: times.shiftEnd.toISOString() }
  await waitFor(() => expect(writes().map(request => request.body)).toEqual([body]))
})
