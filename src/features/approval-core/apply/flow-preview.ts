import { shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { FlowStep } from '@/clients/erp/types'
import { complete, describle, isOk } from '@/clients/reply'
import { within } from '@/shell/latest'
import { useLeaving } from '@/shell/screen'
import { alerted } from '@/shell/tell'

type Question = Parameters<(typeof FlowFormApi)['FlowManage/GetByFormData']>[0]
/** So long a submit waits for a way that is still to come. */
const MOST_MS = 5000

/** Until it has come, nothing is sent. */
export const COMING = '数据加载中，请稍后'
/** What a submit says while the newest question lacks its answer, or a better one. A refusal has been told. */
const MISSING = { '': undefined, waiting: COMING, lost: '网络异常,请稍后重试', refused: '' }

/** Asks the server which way a form will go. `mayLack`: where it refuses to name one, the form goes without. */
export function useFlowPreview(take: (steps: readonly FlowStep[]) => void, mayLack = false) {
  const { stillHere } = useLeaving()
  const state = shallowRef<keyof typeof MISSING>('')
  /** The server's words, when it has refused. */
  const refusal = shallowRef('')
  /** The newest question. Answers to others are for a form that is gone. */
  let asked: Question | undefined
  let onItsWay = Promise.resolve()
  const ask = (question: Question, isQuiet = false): Promise<void> => (onItsWay = run(question, isQuiet))
  const settled = () => within(MOST_MS, onItsWay)
  /** Why the form can't go out; '' when the user knows. */
  const missing = () => (mayLack && state.value === 'refused' ? undefined : MISSING[state.value])

  async function run(question: Question, isQuiet: boolean): Promise<void> {
    asked = question
    state.value = 'waiting'
    const answer = await answered(FlowFormApi['FlowManage/GetByFormData'](question))
    // Asked twice, the quicker answer counts.
    if (question !== asked || !state.value) return
    const reply = complete(answer, ({ context }) => (Array.isArray(context) ? context : undefined))
    refusal.value = describle(reply)
    if (isOk(reply)) {
      state.value = ''
      take(reply.context)
    } else {
      state.value = reply ? 'refused' : 'lost'
      // Who has left, or hasn't asked, reads it in the flow's place, or at the next submit.
      if (stillHere() && !isQuiet) void alerted(refusal.value, { confirmButtonText: '关闭' })
    }
  }

  return {
    state,
    refusal,
    ask,
    askAgain: () => void (asked && ask(asked)),
    drop(): void {
      asked = undefined
      state.value = ''
    },
    missing,
    /** Before a submit. What was refused, got lost or is long in coming is asked for once more. */
    async wait(): Promise<string | undefined> {
      await settled()
      if (missing() !== undefined && asked) {
        void ask(asked)
        await settled()
      }
      return missing()
    },
  }
}

export type FlowPreview = ReturnType<typeof useFlowPreview>
