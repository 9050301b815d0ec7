export { RefreshControl } from '../platform/RefreshControl'
