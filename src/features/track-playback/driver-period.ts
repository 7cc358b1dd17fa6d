/** One day, and within it the stretch that was asked for. */
export function periodTitle({ beginTime, endTime }: { beginTime: string; endTime: string }): string[] {
  const [day, from = '00:00:00'] = beginTime.split(' ')
  const to = beginTime.includes(' ') ? endTime.split(' ').pop() : '23:59:59'
  return [`${day}\u00a0`, [from, '至', to].join('\u00a0')]
}
