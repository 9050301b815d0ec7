import type { ReactNode } from 'react'
import type { IconName } from '../components/Icon'
import { Dashboard } from '../screens/dashboard/Dashboard'
import type { Tab } from '../services/navigation'

interface TabRow {
  label: string
  icon: IconName
  iconSize: number
  /** Loaded when the tab is first selected; the screen supplies its header with useHeader. */
  screen: () => Promise<() => ReactNode>
}

/** The tabs from left to right. The first one is selected after signing in. */
export const tabs: Record<Tab, TabRow> = {
  Dashboard: {
    label: '运营监控',
    icon: 'bar-graph',
    iconSize: 24,
    // It comes first: with the tab bar in one file, but drawn after it
    screen: async () => Dashboard,
  },
  Andon: {
    label: '按灯',
    icon: 'bug',
    iconSize: 24,
    screen: () => import('../screens/andon/Andon').then(m => m.Andon),
  },
  Work: { label: '工作', icon: 'grid', iconSize: 32, screen: () => import('./hubs/Work').then(m => m.Work) },
  Kaizen: {
    label: '改善',
    icon: 'aircraft',
    iconSize: 24,
    screen: () => import('../screens/kaizen/Kaizen').then(m => m.Kaizen),
  },
  BasicData: {
    label: '知识引擎',
    icon: 'database',
    iconSize: 24,
    screen: () => import('./hubs/BasicData').then(m => m.BasicData),
  },
}
