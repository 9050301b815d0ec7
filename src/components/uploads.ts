import { shared } from './shared'

/** How many pictures are on their way. */
export const uploads = shared(0)

/** True while a picture is on its way: a form that were saved now would lose it. */
export const useUploading = () => uploads.use() > 0
