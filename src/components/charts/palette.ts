/** What the colours of the charts mean is the same on every screen. */
export const palette = {
  blue: '#1890ff',
  teal: '#13c2c2',
  purple: '#722ed1',
  grey: '#797979',
  dark: '#333333',
  red: '#f5222d',
  green: '#52c41a',
  marked: 'rgba(245, 34, 45, 0.78)',
  grid: '#eef0f3',
  axis: '#c9ced6',
  label: '#8c8c8c',
} as const
