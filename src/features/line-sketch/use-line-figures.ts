import { type Ref, type ShallowRef, shallowRef, watch } from 'vue'
import { type LineFigures, LineMonitorCommandClient } from '@/clients/dispatch/line-monitor'
import type { Id } from '@/clients/dispatch/records'
import { isOk, sameId } from '@/clients/reply'
import { useTimers } from '@/shell/screen'

interface FiguresOfLine {
  /** None until the line's first good answer. */
  line_meg: ShallowRef<LineFigures | undefined>
  getLineMeg(): Promise<void>
  /** Keeps them up to date from now on, for lines chosen later too. Without a line only what got lost is asked for again. */
  upDateMeg(line: Id): void
}

export function useLineFigures(id: Readonly<Ref<Id>>): FiguresOfLine {
  const line_meg = shallowRef<LineFigures>()
  const { every } = useTimers()
  watch(id, () => void (line_meg.value = undefined))

  async function getLineMeg() {
    const asked = id.value
    const reply = await LineMonitorCommandClient.get_current_line_info({ line_id: String(asked) })
    if (isOk(reply) && sameId(asked, id.value)) line_meg.value = reply.content
  }
  const isLost = () => id.value && !line_meg.value
  return { line_meg, getLineMeg, upDateMeg: (line) => void every(5000, () => void ((line || isLost()) && getLineMeg())) }
}
