const letterWidth = (letter: string) =>
  letter > '\u2e7f' ? 1 : letter === '%' ? 0.9 : /[.,:\-\s]/.test(letter) ? 0.32 : 0.6

/** About as wide as the text is drawn: a Chinese character fills a square, others a little more than half. */
export const textWidth = (text: string, size: number) =>
  [...String(text)].reduce((sum, letter) => sum + letterWidth(letter), 0) * size

/** The size at which a text fills the width, or the largest one. */
export const fitting = (text: string, largest: number, width: number) =>
  Math.min(largest, Math.floor(width / textWidth(text, 1)))
