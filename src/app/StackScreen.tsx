import { goBack } from '../services/navigation'
import { rowOf } from './routes'
import { Screen } from './Screen'

export function StackScreen({ route }: { route: { key: string; name: string; params?: object } }) {
  return <Screen id={route.key} load={rowOf(route.name).screen} params={route.params} onBack={goBack} />
}
