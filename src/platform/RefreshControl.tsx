/** Given to a list as its `refreshControl`: a pull at its top loads it again. */
export { RefreshControl } from 'react-native'
