/** `ClockRecordState`: what a punch was, and its tone. */
const PUNCH_STATES: Record<string, { label: string; tone: string }> = {
  0: { label: '未打卡', tone: 'is-grey' },
  1: { label: '正常', tone: 'is-green' },
  2: { label: '迟到', tone: 'is-orange' },
  3: { label: '早退', tone: 'is-orange' },
  5: { label: '缺卡', tone: 'is-red' },
  10: { label: '旷工·早退', tone: 'is-red' },
  11: { label: '旷工·迟到', tone: 'is-red' },
}
export const punchState = (state: unknown): { label: string; tone: string } | undefined => PUNCH_STATES[String(state)]
