/** Percent-encodes all but letters, digits and "-._~". */
export const encode = (text: string) =>
  // Half of an emoji, as a cut-off input leaves it, cannot be encoded
  encodeURIComponent(text.replace(/[\uD800-\uDFFF]/gu, '\uFFFD'))
    // These are left as they are otherwise, and the backend's aggregate fragments are full of them
    .replace(/[!'()*]/g, c => `%${c.charCodeAt(0).toString(16).toUpperCase()}`)
