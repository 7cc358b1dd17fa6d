import { computed, toRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { Amount, Id } from '@/clients/erp/types'
import { isOk, sameId } from '@/clients/reply'
import { defineApply, draftFrom, fullApplicantOf, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { toChineseCapitals } from '@/utils/money-capitals'
import { area, choice, line, shown } from '@/widgets/fields'
import { keepExact } from '@/widgets/fields/amounts'

const CATEGORIES = ['常规合同', '重大合同'].map((name, at) => ({ id: at + 1, name }))

export const apply = defineApply({
  order: '合同审批',
  layout: { ...layouts.second, longLabels: 8 },

  create: () => ({
    id: '',
    user_name: '',
    department: '',
    user_id: 0 as Id,
    contract_title: '',
    resaon: '',
    flow_id: 0,
    contract_type: 1 as Id | null,
    contract_code: '',
    contract_fee: '' as Amount,
    img_list: [],
    file_list: [],
  }),

  setup(form, { reloadFlow }) {
    const { contract_title, contract_fee, resaon } = toRefs(form)
    const capitals = computed(() => toChineseCapitals(String(form.contract_fee)))
    const category = computed({
      get: () => form.contract_type,
      set(chosen) {
        if (sameId(chosen, form.contract_type)) return
        form.contract_type = chosen
        reloadFlow()
      },
    })

    let filed = 0
    /** The server numbers the contracts. A draft keeps the number that it had. */
    async function askCode(): Promise<void> {
      const before = filed
      const reply = await answered(FlowFormApi['OaFormContract/GetContractCode']())
      // Asked twice, the quicker answer counts; one asked for a form that is filed is no number for the next.
      if (before === filed && isOk(reply)) form.contract_code ||= reply.context ?? ''
    }
    void askCode()

    return {
      fields: [
        choice('合同类别', category, '', () => CATEGORIES, { title: '合同类型' }),
        shown('合同编号', () => form.contract_code, '加载中...', true),
        line('合同名称', contract_title, '请输入合同名称'),
        line('合同金额（小写）元', contract_fee, '请输入合同金额', { onChanged: keepExact(contract_fee) }),
        shown('合同金额（大写）元', () => capitals.value, '', true),
        area('申请事由', resaon, '请输入申请事由'),
      ],
      draft: draftFrom(FlowFormApi['OaFormContract/GetByUser'], (draft) => {
        restore(form, draft, 'contract_type', 'contract_title', 'resaon')
        form.contract_code = draft.contract_code || form.contract_code
        form.contract_fee = draft.contract_fee || ''
        return fullApplicantOf(draft)
      }),
      toSend: () => ({ ...form, contract_fee: form.contract_fee || 0 }),
      askAgain: () => void (form.contract_code || askCode()),
      reset() {
        filed++
        void askCode()
      },
    }
  },
})

/** What an approver can't leave out of a contract. */
export const CONTRACT_NEEDS = { contract_title: '请先输入合同名称', contract_fee: '请先输入合同金额' }

export const detail = defineDetail({
  load: FlowFormApi['OaFormContract/GetByPage'],
  rows(record) {
    const fee = toRef(record, 'contract_fee')
    const capitals = computed(() => toChineseCapitals(String(record.contract_fee ?? '')))
    return [
      ['申请人', record.user_name],
      ['发起人部门', record.dept_name],
      ['申请时间', record.created_date],
      ['合同类别', record.type_name],
      ['合同编号', record.contract_code],
      [
        '合同名称',
        record.contract_title,
        { code: 'contract_title', input: line('合同名称', toRef(record, 'contract_title'), '请输入合同名称') },
      ],
      [
        '合同金额（小写）元',
        record.contract_fee,
        { code: 'contract_fee', input: line('合同金额（小写）元', fee, '请输入合同金额', { onChanged: keepExact(fee) }) },
      ],
      // What is stored came from the server; the new amount's follow while it is typed.
      ['合同金额（大写）元', record.fee_upper, { code: 'contract_fee', input: shown('合同金额（大写）元', () => capitals.value) }],
      record.resaon && ['申请事由', record.resaon, { quote: true }],
    ]
  },
  edit: {
    rights: 'each',
    needs: CONTRACT_NEEDS,
    save: (record) => FlowFormApi['OaFormContract/UpdateContract']({ context: { form_data: record } }),
    reloads: true,
  },
})
