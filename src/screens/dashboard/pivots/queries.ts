const today = () => new Date()

export const monthStart = () => new Date(today().getFullYear(), today().getMonth(), 1)
export const dayStart = (days = 0) => new Date(today().getFullYear(), today().getMonth(), today().getDate() + days)

/** A figure for each month that has one, by the month in which its records were dated. */
export const monthly = (figure: string, date = 'GMT_CREAT') => ({
  xValue$orderBy: 'ASC' as const,
  sql$groupBy: 'xValue',
  sql$select: [`${figure} AS yValue`, `DATE_FORMAT(${date},'%m') as xValue`],
})
