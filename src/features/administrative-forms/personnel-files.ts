import { shallowRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, FlowStepUser, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { eachOnce, isPerson, memberOf, storedMember } from '@/features/approval-core/flow/draft-flow'
import { untilItComes } from '@/shell/missing'
import { formatDate } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { area, type Choice, choice, day, line, loadChoices, tapped } from '@/widgets/fields'

export const apply = defineApply({
  order: '人事档案借阅单',
  layout: { ...layouts.first, longLabels: true },

  create: () => ({
    user_id: '' as Id,
    user_name: '',
    department: '',
    borrow_type: null as Id | null,
    borrow_date: formatDate(new Date()),
    obj_ids: [] as Id[],
    archives_content: '',
    borrow_count: '' as Amount,
    resaon: '',
  }),

  setup(form, { pickPersons }) {
    const { borrow_type, borrow_date, archives_content, borrow_count, resaon } = toRefs(form)
    const ways = shallowRef<readonly Choice[]>([])
    untilItComes(() => loadChoices('method_borrowing', ways))

    /** Whose files are wanted. */
    const persons = shallowRef<readonly FlowStepUser[]>([])
    const choosePersons = () =>
      pickPersons(persons.value, (picked) => {
        // Who works in two departments stands twice in the tree.
        persons.value = eachOnce(picked.filter(isPerson).map(memberOf))
        form.obj_ids = persons.value.map(({ id }) => String(id))
      })

    return {
      fields: [
        choice('借阅方式', borrow_type, '请选择', () => ways.value),
        tapped('借阅对象', () => persons.value.map(({ name }) => `${name},`).join(''), '请选择', choosePersons),
        line('档案资料名称及编号', archives_content, '请输入'),
        line('借阅份数', borrow_count, '请输入', { type: 'digit' }),
        day('借阅日期', borrow_date, '请选择日期', { emptiedByWheel: true }),
        area('申请事由', resaon, '请输入申请事由'),
      ],
      draft: draftFrom(
        FlowFormApi['OaFormArchivesBorrow/GetByUser'],
        (draft) => {
          restore(form, draft, 'borrow_type', 'obj_ids', 'archives_content', 'resaon')
          form.borrow_count = draft.borrow_count || ''
          persons.value = listOf(draft.user_Infos).map(storedMember)
          return applicantOf(draft)
        },
        {
          refuse: () =>
            form.archives_content || form.resaon || form.borrow_count || form.borrow_type || form.obj_ids.length
              ? undefined
              : '请填写信息后再保存',
        },
      ),
      /** The next day has to be chosen. */
      reset() {
        persons.value = []
        form.borrow_date = ''
      },
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaFormArchivesBorrow/GetByPage'],
  refusalAfter: 1000,
  rows: (record) => [
    ['申请人', record.user_name],
    ['所在部门', record.dept_name],
    ['借阅方式', record.type_name],
    ['借阅对象', record.obj_names],
    ['档案资料名称及编号', record.archives_content],
    ['借阅份数', Number(record.borrow_count) ? `${record.borrow_count}份` : ''],
    ['借阅日期', record.borrow_date],
    record.resaon && ['申请事由', record.resaon, { quote: true }],
  ],
})
