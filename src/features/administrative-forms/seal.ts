import { computed, shallowRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { formatDate } from '@/utils/date-format'
import { area, type Choice, checklist, choice, choicesOf, day, line, loadDictionary } from '@/widgets/fields'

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
    const seals = shallowRef<Choice[]>([])
    const importances = shallowRef<Choice[]>([])

    /** As the draft words them: that stands while the lists haven't come, and for what they no longer hold. */
    const worded = shallowRef({ importance: '', seals: '' })
    async function load() {
      const [first, second] = await loadDictionary('oa-seal-type', 'oa_event_importance_info')
      seals.value = first.map(({ c_name }, at) => ({ id: at + 1, name: c_name }))
      importances.value = choicesOf(second)
      placeSeals()
    }
    /** The list may have changed since the draft was saved: the names say what was meant. */
    function placeSeals() {
      const names = worded.value.seals.split(',').filter(Boolean)
      if (!names.length || !seals.value.length) return
      const type = seals.value
        .filter(({ name }) => names.includes(name))
        .map(({ id }) => id)
        .join()
      // Another seal has other approvers.
      if (type !== form.type) {
        form.type = type
        reloadFlow()
      }
      worded.value = { ...worded.value, seals: '' }
    }
    void load()

    const places = computed({
      get: () => form.type.split(',').filter(Boolean).map(Number),
      set(chosen: readonly Id[]) {
        form.type = seals.value
          .map(({ id }) => id)
          .filter((id) => chosen.includes(id))
          .join()
        reloadFlow()
      },
    })
    const sealNames = () =>
      (worded.value.seals && `${worded.value.seals},`) ||
      seals.value
        .filter(({ id }) => places.value.includes(Number(id)))
        .map(({ name }) => `${name ?? ''},`)
        .join('')

    function countChanged() {
      if (!Number(form.use_count)) form.use_count = 1
      reloadFlow()
    }

    return {
      // The places of a changed list stand for other seals.
      async refuse() {
        if (worded.value.seals) await load()
        return worded.value.seals ? '数据加载中，请稍后' : undefined
      },
      reset: () => void (worded.value = { importance: '', seals: '' }),
      fields: [
        () =>
          choice('事件重要程度', event_importance, '请选择事件重要程度', () => importances.value, {
            stored: worded.value.importance,
            onEmpty: load,
          })(),
        day('用印日期', use_date, '请选日期', { emptiedByWheel: true }),
        checklist('用印类型', places, '请选择用印类型', () => seals.value, sealNames, true, load),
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
