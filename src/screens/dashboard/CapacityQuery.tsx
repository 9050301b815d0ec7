import { Text } from 'react-native'

export const CapacityQuery = () => <Text>CapacityQuery to be done!</Text>
