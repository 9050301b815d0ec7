import { formatDate } from '../../../services/dates'

export const monthOf = (date: Date, months = 0) => new Date(date.getFullYear(), date.getMonth() + months, 1)

/** From its first second to its last. */
export const boundsOf = (month: Date) => ({
  GMT_CREAT$le: `${formatDate(new Date(month.getFullYear(), month.getMonth() + 1, 0))} 23:59:59`,
  GMT_CREAT$ge: `${formatDate(monthOf(month))} 00:00:00`,
})

/** "今年 当月" for the present month, "2026年 3月" for another. */
export const captionOf = (month: Date, now = new Date()) => {
  const year = month.getFullYear() === now.getFullYear() ? '今' : month.getFullYear()
  return `${year}年 ${month.getMonth() === now.getMonth() ? '当' : month.getMonth() + 1}月`
}
