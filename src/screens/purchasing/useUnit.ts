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
    /**
     * What a save adds. For a number that was typed it waits for the store, and is nothing when that does not answer; a
     * record that had no unit yet gets the one that is shown.
     */
    find: async (isTyped: boolean) => {
      if (!isTyped) return own ? {} : { unit }
      if (unit) return { unit }
      const found = await readRows('rmInventory', { MATERIAL_NB$eq: materialNb || null })
      return found && { unit: found[0]?.unit ?? null }
    },
  }
}
