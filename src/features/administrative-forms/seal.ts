import { computed, shallowRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { within } from '@/shell/latest'
import { untilItComes } from '@/shell/missing'
import { formatDate } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { area, type Choice, checklist, choice, choicesOf, day, line } from '@/widgets/fields'
import { askDictionary } from '@/widgets/fields/dictionary'

export const apply = defineApply({
  order: '用印申请单',
  layout: { ...layouts.first, longLabels: true, submitAfter: 1000, attachments: { size: 'KB', kitLimit: 5 } },

  create: () => ({
    user_id: null as Id | null,
    user_name: '',
    department: null as string | null,
    flow_id: null,
    use_date: formatDate(new Date()) as string | null,
    use_count: 1 as Amount | null,
    /** Places in the list of seals, from 1, joined by ",". */
    type: '',
    req_reason: '' as string | null,
    event_importance: null as Id | null,
  }),

  setup(form, { reloadFlow }) {
    const { use_date, use_count, req_reason, event_importance } = toRefs(form)
    /** Nothing until they have come. */
    const seals = shallowRef<readonly Choice[]>()
    const importances = shallowRef<readonly Choice[]>([])
    /** As the draft words them. Its seals count by their names until the list has come, which may have changed since. */
    const worded = shallowRef({ importance: '', seals: '' })

    function take(isChosen: (seal: Choice) => boolean) {
      const type = listOf(seals.value)
        .filter(isChosen)
        .map(({ id }) => id)
        .join()
      if (type === form.type) return
      form.type = type
      // Another seal has other approvers.
      reloadFlow()
    }
    function placeSeals() {
      const names = worded.value.seals.split(',').filter(Boolean)
      if (!seals.value || !names.length) return
      worded.value = { ...worded.value, seals: '' }
      take(({ name }) => names.includes(name))
    }
    async function load() {
      const tables = await askDictionary('oa-seal-type', 'oa_event_importance_info')
      if (typeof tables === 'string') return tables
      // What is ticked are places in the list that came first.
      if (seals.value) return true
      seals.value = tables[0].map(({ c_name }, at) => ({ id: at + 1, name: c_name }))
      importances.value = choicesOf(tables[1])
      placeSeals()
      return true
    }
    untilItComes(load)

    const places = computed({
      get: () => form.type.split(',').filter(Boolean).map(Number),
      set: (chosen: readonly Id[]) => take(({ id }) => chosen.includes(id)),
    })
    function sealNames() {
      const chosen = listOf(seals.value).filter(({ id }) => places.value.includes(Number(id)))
      const names = worded.value.seals || chosen.map(({ name }) => name).join()
      return names && `${names},`
    }

    function countChanged() {
      if (!Number(form.use_count)) form.use_count = 1
      reloadFlow()
    }

    return {
      async refuse() {
        if (!worded.value.seals) return undefined
        const before = sealNames()
        const outcome = await within(10_000, load())
        if (outcome !== true) return outcome || '网络异常,请稍后重试'
        return sealNames() === before ? undefined : '用印类型已更新，请核对后再提交'
      },
      reset: () => void (worded.value = { importance: '', seals: '' }),
      fields: [
        () =>
          choice('事件重要程度', event_importance, '请选择事件重要程度', () => importances.value, { stored: worded.value.importance })(),
        day('用印日期', use_date, '请选日期', { emptiedByWheel: true }),
        checklist('用印类型', places, '请选择用印类型', () => listOf(seals.value), sealNames),
        line('用印数量', use_count, '请输入', { type: 'digit', required: 'star', onChanged: countChanged }),
        area('申请事由', req_reason, '请输入申请事由'),
      ],
      draft: draftFrom(
        FlowFormApi['OaSealReq/LookDraft'],
        (draft) => {
          const { event_importance = null, use_date = null, use_count = 1, req_reason = '', type, type_name } = draft
          Object.assign(form, { event_importance, use_date, use_count, req_reason, type: type ?? '' })
          worded.value = { importance: draft.event_importance_name ?? '', seals: type_name ?? '' }
          placeSeals()
          return applicantOf(draft)
        },
        { refuse: () => (form.event_importance || form.type || form.req_reason ? undefined : '请填写信息后再保存') },
      ),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaSealReq/LookDetail'],
  copiesAfterAgreement: true,
  rows: (record) => [
    ['申请人', record.user_name],
    ['所在部门', record.department],
    ['事件重要程度', record.event_importance_name],
    ['用印日期', record.use_date],
    ['用印类型', record.type_name],
    ['用印数量', record.use_count || ''],
    ['申请事由', record.req_reason, { quote: true }],
  ],
})
