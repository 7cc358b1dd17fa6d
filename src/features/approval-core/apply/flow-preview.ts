import { shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { FlowStep } from '@/clients/erp/types'
import { complete, describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { alerted } from '@/shell/tell'

type Question = Parameters<(typeof FlowFormApi)['FlowManage/GetByFormData']>[0]
/** So long a submit waits for a way that is still to come. */
const MOST_MS = 5000

/** Asks the server which way a form will go. Only the newest answer counts. */
export function useFlowPreview(take: (steps: readonly FlowStep[]) => void) {
  const newest = newestOnly()
  /** What the newest question still lacks: its answer, or a better one. */
  const state = shallowRef<'' | 'waiting' | 'lost' | 'refused'>('')
  /** The server's words, when it has refused. */
  const refusal = shallowRef('')
  let onItsWay = Promise.resolve()
  let asked: Question | undefined
  const ask = (question: Question): Promise<void> => (onItsWay = run(question))
  const settled = () => Promise.race([onItsWay, new Promise<void>((resolve) => setTimeout(resolve, MOST_MS))])

  async function run(question: Question): Promise<void> {
    asked = question
    const isNewest = newest()
    state.value = 'waiting'
    const answer = await answered(FlowFormApi['FlowManage/GetByFormData'](question))
    if (!isNewest()) return
    const reply = complete(answer, ({ context }) => (Array.isArray(context) ? context : undefined))
    refusal.value = describle(reply)
    if (isOk(reply)) {
      state.value = ''
      take(reply.context)
    } else {
      state.value = reply ? 'refused' : 'lost'
      void alerted(refusal.value, { confirmButtonText: '关闭' })
    }
  }

  return {
    state,
    refusal,
    ask,
    settled,
    askAgain: () => void (asked && ask(asked)),
    /** An answer that still comes is for a form that is gone. */
    drop(): void {
      newest()
      state.value = ''
    },
    /** Before a submit: whether the way has come. One that was refused, got lost or is long in coming is asked for once more. */
    async hasCome(): Promise<boolean> {
      await settled()
      if (state.value && asked) {
        void ask(asked)
        await settled()
      }
      return !state.value
    },
  }
}

export type FlowPreview = ReturnType<typeof useFlowPreview>
