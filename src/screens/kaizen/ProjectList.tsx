/*
 * Shows all projects page by page, or the whole result of a search once ProjectFilter hands over a
 * query. Two counters drive remounting through keys: searches renews the list, refreshes renews
 * the filter. A refreshKz event and a refresh of the search result both end in showAll, which
 * drops the query and returns to the paged list.
 */
import { useEffect, useState, type ReactElement } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { CardList, PagedList, useRows } from '../../components/kit'
import { useReturn } from '../../components/screenContext'
import { colors, sizes } from '../../components/theme'
import type { KaizenProject } from '../../records/kaizen'
import { listen } from '../../services/events'
import { ClaimPrompt, KaizenListItem } from './KaizenListItem'
import { ProjectFilter, type ProjectQuery } from './ProjectFilter'

const foundText = (count: number) => `项目检索结果 ${count} 例`

export function ProjectList() {
  const [query, setQuery] = useState<ProjectQuery>()
  const [searches, setSearches] = useState(0)
  const [refreshes, setRefreshes] = useState(0)
  const [wanted, setWanted] = useState<KaizenProject>()
  /** Asks again, also for the same. */
  const search = (chosen: ProjectQuery | undefined) => {
    setQuery(chosen)
    // The changed key is what makes the same query load again, as setting equal state alone would
    // not mount the list anew.
    setSearches(count => count + 1)
  }
  const showAll = () => {
    setQuery(undefined)
    setRefreshes(count => count + 1)
  }
  // showAll uses just state setters, so the function from the first render stays valid and one
  // subscription is enough; what listen returns serves as its cleanup.
  useEffect(() => listen('refreshKz', showAll), [])
  const turn = `search ${searches}`
  // A row merely names the wanted project; a single ClaimPrompt below the list serves them all.
  const item = (project: KaizenProject) => <KaizenListItem project={project} onClaim={() => setWanted(project)} />
  return (
    <View style={styles.page}>
      {/* a refresh also forgets what was chosen */}
      <ProjectFilter key={refreshes} onSearch={search} />
      {query ? (
        <Found key={turn} query={query} onRefresh={showAll}>
          {item}
        </Found>
      ) : (
        <PagedList
          key={turn}
          of="kaizen"
          rowHeight={100}
          reloadOn="refreshKz"
          reloadOnReturn
          empty="暂无改善"
          found={foundText}
        >
          {item}
        </PagedList>
      )}
      <ClaimPrompt project={wanted} onClose={() => setWanted(undefined)} />
    </View>
  )
}

interface FoundProps {
  query: ProjectQuery
  onRefresh: () => void
  children: (project: KaizenProject) => ReactElement
}

/** What a search finds comes whole. */
function Found({ query, onRefresh, children }: FoundProps) {
  const found = useRows('kaizen', query)
  // Loads in place, so the query stays when someone comes back from a project.
  useReturn(() => void found.load())
  return (
    <>
      {!found.failed && <Text style={styles.found}>{foundText(found.rows.length)}</Text>}
      <CardList {...found} empty="暂无改善" onRefresh={onRefresh}>
        {children}
      </CardList>
    </>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  found: { paddingTop: 8, textAlign: 'center', fontSize: sizes.small, color: colors.faint },
})
