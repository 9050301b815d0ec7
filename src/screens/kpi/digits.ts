/** What a number pad could have typed: other keyboards offer more. */
export const digits = (typed: string) => typed.replaceAll(/\D/g, '')
