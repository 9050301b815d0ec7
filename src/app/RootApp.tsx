import { Text } from 'react-native'

export const RootApp = () => <Text>Orvane</Text>
