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

  async function run(question: Question): Promise<void> {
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
    ask: (question: Question): Promise<void> => (onItsWay = run(question)),
    /** An answer that still comes is for a form that is gone. */
    drop(): void {
      newest()
      state.value = ''
    },
    settled: (): Promise<unknown> => Promise.race([onItsWay, new Promise((resolve) => setTimeout(resolve, MOST_MS))]),
  }
}
