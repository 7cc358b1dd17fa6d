import { showDialog } from 'vant'
import { shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { FlowStep } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'

type Question = Parameters<(typeof FlowFormApi)['FlowManage/GetByFormData']>[0]
/** So long a submit waits for a way that is still to come. */
const MOST_MS = 5000

/** Asks the server which way a form will go. Only the newest answer counts. */
export function useFlowPreview(take: (steps: readonly FlowStep[] | null) => void) {
  const newest = newestOnly()
  /** The newest question has no answer yet, or its answer got lost. */
  const state = shallowRef<'' | 'waiting' | 'lost'>('')
  let onItsWay = Promise.resolve()
  let asked: Question | undefined
  const ask = (question: Question): Promise<void> => (onItsWay = run(question))
  const settled = () => Promise.race([onItsWay, new Promise((resolve) => setTimeout(resolve, MOST_MS))])

  async function run(question: Question): Promise<void> {
    asked = question
    const isNewest = newest()
    state.value = 'waiting'
    const reply = await answered(FlowFormApi['FlowManage/GetByFormData'](question))
    if (!isNewest()) return
    state.value = reply ? '' : 'lost'
    if (isOk(reply)) take(reply.context)
    else if (reply) void showDialog({ message: describle(reply), confirmButtonText: '关闭' })
  }

  return {
    state,
    ask,
    /** An answer that still comes is for a form that is gone. */
    drop(): void {
      newest()
      state.value = ''
    },
    /** Before a submit: whether the way has come. One that got lost, or is long in coming, is asked for once more. */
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
