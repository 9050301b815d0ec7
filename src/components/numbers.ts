import { createContext, useContext, useEffect } from 'react'
import { numberOf } from '../records/fields'
import { ScreenKey } from './screenContext'

/** Chinese keyboards write １２．５, or 12。5 on the way. */
export const plainNumber = (typed: string) =>
  typed.replace(/[！-～]/g, wide => String.fromCharCode(wide.charCodeAt(0) - 0xfee0)).replaceAll('。', '.')

/** The panel around a field, which is confirmed by itself; without one it is the screen. */
export const PanelKey = createContext<string | undefined>(undefined)

interface Field {
  form: string
  label: string
}
/** The fields with a text that is no number. */
const wrong = new Set<Field>()

const useFormKey = () => {
  const screen = useContext(ScreenKey)
  return useContext(PanelKey) ?? screen
}

/** Whether the text of a field for numbers is none; until it is one, its form is not sent. */
export const useWrongNumber = (label: string | undefined, text: string | undefined) => {
  const form = useFormKey()
  const isWrong = !!text?.trim() && numberOf(text) === undefined
  useEffect(() => {
    if (!label || !isWrong) return
    const field = { form, label }
    wrong.add(field)
    return () => void wrong.delete(field)
  }, [form, label, isWrong])
  return !!label && isWrong
}

/** Tells which field of this form holds no number. */
export const useNumberFault = (of?: string) => {
  const around = useFormKey()
  return () => {
    const field = [...wrong].find(({ form }) => form === (of ?? around))
    return field && `“${field.label.replace(/[：:\s]+$/, '')}”只能填写数字`
  }
}
