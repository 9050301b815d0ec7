/**
 * Operations that compute something and are not there yet. They answer an error; whoever writes the
 * effect takes its line away. With `field`, only requests whose body has that field are meant.
 */
export const pending: { operation: string; field?: string }[] = []
