import { useState } from 'react'
import { useRows } from '../../components/kit'
import { readRows } from '../../models'

interface Opened {
  materialNb?: string | null
  unit?: string | null
}

/**
 * The unit of the material in a form: that of the record, as long as it is about the same material, or the one in
 * which the store counts it.
 */
export function useUnit(materialNb: string | null | undefined, opened: Opened | undefined) {
  const own = (opened?.materialNb || '') === (materialNb || '') ? opened?.unit : undefined
  const [asked, ask] = useState(materialNb)
  const { rows, ...stock } = useRows('rmInventory', { MATERIAL_NB$eq: own ? null : asked || null })
  const unit = own || (asked === materialNb ? rows[0]?.unit : undefined) || undefined
  return {
    unit,
    stock,
    /** When the number has been typed. */
    look: () => ask(materialNb),
    /** For a save that is pressed before the store has answered; nothing when it does not. */
    find: async () => {
      if (unit) return { unit }
      const found = await readRows('rmInventory', { MATERIAL_NB$eq: materialNb || null })
      return found && { unit: found[0]?.unit ?? null }
    },
  }
}
