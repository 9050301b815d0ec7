type Body = Record<string, unknown>

const always = () => true

/**
 * What the backend still has to learn: operations that compute something or change more than their own
 * record. They answer an error. Whoever writes the effect takes the line away. Where a condition
 * stands, only requests with such a body are meant.
 */
export const pending: Record<string, (body: Body) => boolean> = {
}
