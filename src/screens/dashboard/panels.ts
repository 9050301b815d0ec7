import { shared } from '../../components/shared'
import { readRows } from '../../models'
import { sameId } from '../../records/fields'
import { saveDashboardSettings, storage, type PanelSettings } from '../../services/storage'

export const isPlant = ({ orgId }: Partial<PanelSettings>) => sameId(orgId, '0')

const standard = ['设备综合效率', '总销售额', '库存金额', '改善提案数']
/** Shown until the user has chosen panels; never stored. */
export const standardPanels: PanelSettings[] = [{ orgId: '0', orgName: '工厂', part1: standard, part2: standard }]

/** What the user has chosen: nothing while that is not known yet. */
const chosen = shared<PanelSettings[] | undefined>(undefined)
export const useChosenPanels = chosen.use

export const savePanels = (panels: PanelSettings[]) => {
  chosen.set(panels)
  saveDashboardSettings(panels)
}

/** A panel without an organisation would ask for the figures of all. */
const isWhole = (panel: PanelSettings) => panel.orgId != null && panel.orgId !== ''

export const loadPanels = async () => {
  if (chosen.get()) return
  const stored = await storage.read('dashboardSettings').catch(() => [])
  const panels = Array.isArray(stored) ? stored.filter(isWhole) : []
  chosen.set(panels)
  if (panels.every(isPlant)) return
  // a line may have another name by now, and some figures are asked for by it
  const lines = await readRows('org', { ORG_TYPE$eq: 6 })
  // one that has kept its name stays the same: its figures are there already
  const rename = (panel: PanelSettings) => {
    const name = lines?.find(({ id }) => sameId(id, panel.orgId))?.orgName ?? panel.orgName
    return name === panel.orgName ? panel : { ...panel, orgName: name }
  }
  const renamed = panels.map(rename)
  // kept, or every start would ask for all figures under both names
  if (chosen.get() === panels && renamed.some((panel, place) => panel !== panels[place])) savePanels(renamed)
}

/** A name that is chosen again is taken away. */
export const toggled = (names: readonly string[] = [], name: string) =>
  names.includes(name) ? names.filter(other => other !== name) : [...names, name]
