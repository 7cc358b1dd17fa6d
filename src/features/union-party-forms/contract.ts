import { shallowRef, toRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { CONTRACT_NEEDS } from '@/features/administrative-forms/contract'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { formatDate } from '@/utils/date-format'
import { area, day, line, note, shown, tapped } from '@/widgets/fields'
import { keepExact } from '@/widgets/fields/amounts'
import { announcedFiles } from './announced-files'

export const apply = defineApply({
  order: '工会合同审批',
  layout: {
    ...layouts.union,
    labels: { applicant: '拟稿人', department: '所在部门' },
    longLabels: true,
    draftNeeds: ['id'],
  },

  create: () => ({
    id: '',
    user_id: 0 as Id,
    user_name: '',
    contract_title: '',
    draft_date: formatDate(new Date()),
    handle_user: 0 as Id,
    contract_fee: '' as Amount,
    resaon: '',
    flow_id: 0,
    img_list: [],
    file_list: [],
    department: '',
  }),

  setup(form, { choosePerson }) {
    const { contract_title, draft_date, contract_fee, resaon } = toRefs(form)
    const handler = shallowRef('')
    function takeHandler(id: Id, name = '') {
      form.handle_user = id
      handler.value = name
    }
    return {
      fields: [
        shown('合同编号', () => '', '暂无', false),
        note('注意：合同审批同通过后系统自动生成合同编号'),
        day('拟稿日期', draft_date),
        line('合同名称', contract_title, '请输入合同名称'),
        tapped(
          '合同经办人',
          () => handler.value,
          '请选择经办人',
          () => choosePerson(({ id, name }) => takeHandler(id, name)),
        ),
        line('合同金额(元)', contract_fee, '请输入合同金额', { onChanged: keepExact(contract_fee) }),
        area('申请事由', resaon, '请输入申请事由'),
      ],
      draft: draftFrom(FlowFormApi['TradeContract/GetByUser'], (draft) => {
        restore(form, draft, 'contract_title', 'resaon')
        form.contract_fee = Number(draft.contract_fee) > 0 ? (draft.contract_fee ?? '') : ''
        if (draft.handle_name && draft.handle_user) takeHandler(draft.handle_user, draft.handle_name)
        return applicantOf(draft)
      }),
      figures: () => [form.contract_fee],
      toSend: () => ({ ...form, contract_fee: form.contract_fee || 0 }),
      reset: () => void (handler.value = ''),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['TradeContract/GetByPage'],
  ownStateOnly: true,
  files: announcedFiles,
  rows(record) {
    const fee = toRef(record, 'contract_fee')
    return [
      ['拟稿人', record.user_name],
      ['所在部门', record.dept_name],
      record.contract_code && ['合同编号', record.contract_code],
      ['拟稿日期', record.draft_date?.slice(0, 10)],
      [
        '合同名称',
        record.contract_title,
        { code: 'contract_title', input: line('合同名称', toRef(record, 'contract_title'), '请输入合同名称') },
      ],
      ['经办人', record.handle_name],
      [
        '合同金额',
        `${record.contract_fee ?? 0}元`,
        { code: 'contract_fee', input: line('合同金额（小写）元', fee, '请输入合同金额', { onChanged: keepExact(fee) }) },
      ],
      record.resaon && ['申请事由', record.resaon, { quote: true }],
    ]
  },
  edit: {
    rights: 'each',
    needs: CONTRACT_NEEDS,
    save: (record) => FlowFormApi['TradeContract/UpdateContract']({ context: { form_data: record } }),
  },
})
