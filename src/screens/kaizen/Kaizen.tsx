/*
 * Sets the header title and hands TabView three pages, each with a render function that creates
 * its list.
 */
import { useHeader } from '../../components/Header'
import { TabView } from '../../components/TabView'
import { ProjectList } from './ProjectList'
import { DiscoveryRanking, KaizenRanking } from './rankings'

/**
 * Stands outside the component, so TabView gets the same array on each render.
 */
const pages = [
  { key: 'projects', title: '改善项目', render: () => <ProjectList /> },
  { key: 'discovery', title: '发现之星', render: () => <DiscoveryRanking /> },
  { key: 'kaizen', title: '改善之星', render: () => <KaizenRanking /> },
]

/** Everybody's improvement projects, and who earned most with them. */
export function Kaizen() {
  useHeader({ title: '改善' })
  return <TabView pages={pages} />
}
