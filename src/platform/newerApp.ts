/** A phone has all files of its app. */
export const isOutdated = async () => false

export const loadNewerApp = () => {}
