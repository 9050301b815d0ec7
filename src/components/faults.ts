import { createContext, useContext, useEffect } from 'react'
import { numberOf } from '../records/fields'
import { ScreenKey } from './screenContext'
import { ongoing } from './shared'

/** The panel around a field, which is confirmed by itself; without one it is the screen. */
export const PanelKey = createContext<string | undefined>(undefined)

interface Fault {
  form: string
  text: string
}
/** What is wrong with the fields of all open forms. */
const faults = new Set<Fault>()

export const useFormKey = () => {
  const screen = useContext(ScreenKey)
  return useContext(PanelKey) ?? screen
}

/** As long as something is wrong with the field of this label, its form is not sent, and says so. */
export const useFault = (label: string, text: string | false) => {
  const form = useFormKey()
  useEffect(() => {
    if (!text) return
    const fault = { form, text: `“${label.replace(/[：:\s]+$/, '')}”${text}` }
    faults.add(fault)
    return () => void faults.delete(fault)
  }, [form, label, text])
}

/** Whether the text of a field for numbers is none; nobody means 1e2. */
export const useWrongNumber = (label: string | undefined, text: string | undefined) => {
  const isWrong = !!label && !!text?.trim() && (numberOf(text) === undefined || /[a-z]/i.test(text))
  useFault(label ?? '', isWrong && '只能填写数字')
  return isWrong
}

/** Tells what is wrong with this form. */
export const useFormFault = (of?: string) => {
  const around = useFormKey()
  return () => [...faults].find(({ form }) => form === (of ?? around))?.text
}

/** The forms that are being sent. Their fields rest meanwhile: what is typed then would be shown, and stored nowhere. */
export const sending = ongoing()

/** Lets the fields of this form rest while `work` goes on. */
export const useSending = () => {
  const form = useFormKey()
  return async <T>(work: () => T | Promise<T>) => {
    const end = sending.begin(form)
    try {
      return await work()
    } finally {
      end()
    }
  }
}
