import { computed, type Ref, shallowRef, toRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { EntertainmentForm } from '@/clients/erp/forms/finance'
import type { Amount, Id } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { eachOnce, isPerson, storedMember } from '@/features/approval-core/flow/draft-flow'
import { loadPersonTree } from '@/features/approval-core/people/person-tree'
import { untilItComes } from '@/shell/missing'
import { nowDateTime } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { area, type Choice, choice, day, type Field, line, loadChoices, tapped } from '@/widgets/fields'
import { keepExact } from '@/widgets/fields/amounts'
import type { TreeNode } from '@/widgets/tree/tree-index'

type Companions = EntertainmentForm['user_Infos']

const meals = shallowRef<readonly Choice[]>([])
const loadMeals = () => loadChoices('reception_type', meals)

/** The service wants a time behind the day. A record keeps its own as long as the day stays. */
const withTime = (moment: Ref<string>, keepsTime = false): Ref<string | null> =>
  computed({
    get: () => moment.value,
    set: (chosen) => void ((keepsTime && chosen === moment.value?.slice(0, 10)) || (moment.value = `${chosen} 00:00:00`)),
  })
/** A kind of meal that is no longer offered reads like the first. */
const mealField =
  (type: Ref<Id | null>, onConfirm?: (id: Id) => void): Field =>
  () =>
    choice('招待正餐', type, '请选择招待正餐类型', () => meals.value, {
      title: '招待正餐类型',
      required: { message: '请选择招待正餐类型' },
      stored: meals.value[0]?.name,
      onConfirm,
    })()
const budgetField = (fee: Ref<Amount | null>) => line('费用预算', fee, '请输入费用预算', { onChanged: keepExact(fee) })
const addressField = (address: Ref<string>) => line('招待地点', address, '请输入招待地点')

/** Whoever kept the guests company before stays as stored: the picker gives them back without their department. */
const companionsOf = (picked: readonly TreeNode[], before: Companions): Companions =>
  picked.filter(isPerson).map(({ id, i_id = id, parent_id = '', name = '' }) => {
    const stored = listOf(before).find((one) => storedMember(one).i_id === id)
    return stored ?? { user_id: i_id, dep_id: parent_id, user_name: name }
  })
const membersOf = (companions: Companions) => eachOnce(listOf(companions).map(storedMember))
const idsOf = (companions: readonly Companions[0][]) => companions.map(({ user_id }) => user_id)
const namesOf = (companions: Companions) => companions.map(({ user_name }) => user_name).join()

export const apply = defineApply({
  order: '业务招待单',
  layout: { ...layouts.second, longLabels: true, attachments: { kitLimit: 10 } },

  create: () => ({
    id: 0,
    user_id: 0 as Id,
    department: '',
    resaon: '',
    fee: '' as Amount,
    entertain_date: nowDateTime(),
    type: 0 as Id,
    entertain_address: '',
    entertain_count: '' as Amount,
    entertain_ids: [] as Id[],
    entertain_object: '',
    person_count: '' as Amount,
    img_list: [],
    file_list: [],
    user_Infos: [] as Companions,
    user_name: '',
  }),

  setup(form, { pickPersons }) {
    const { resaon, fee, entertain_date, type, entertain_address, entertain_count, entertain_object, person_count } = toRefs(form)
    const takeFirstMeal = () => void (Number(form.type) || (form.type = meals.value[0]?.id ?? 0))
    untilItComes(async () => {
      const outcome = await loadMeals()
      takeFirstMeal()
      return outcome
    })

    const chooseCompanions = () =>
      pickPersons(membersOf(form.user_Infos), (picked) => {
        form.user_Infos = companionsOf(picked, form.user_Infos)
        form.entertain_ids = idsOf(form.user_Infos)
      })
    const countField = (label: string, count: Ref<Amount>) =>
      line(label, count, `请输入${label}`, { onChanged: keepExact(count, 'count', '请输入正确格式的人数') })

    return {
      fields: [
        day('招待日期', withTime(entertain_date), '加载中...'),
        mealField(type),
        addressField(entertain_address),
        countField('招待人数', entertain_count),
        line('招待对象', entertain_object, '请输入招待对象'),
        tapped('招待陪同人员', () => namesOf(form.user_Infos), '请选择陪同人员', chooseCompanions),
        countField('人数合计', person_count),
        budgetField(fee),
        area('申请事由', resaon, '请输入申请事由'),
      ],
      draft: draftFrom(FlowFormApi['OaFormEntertain/GetByUser'], (draft) => {
        restore(form, draft, 'type', 'entertain_address', 'entertain_object', 'entertain_ids', 'user_Infos', 'entertain_date', 'resaon')
        const { entertain_count, person_count, fee } = draft
        Object.assign(form, { entertain_count: entertain_count || '', person_count: person_count || '', fee: fee || '' })
        takeFirstMeal()
        return applicantOf(draft)
      }),
      toSend: () => ({ ...form, fee: form.fee || 0 }),
      reset: takeFirstMeal,
    }
  },
})

const MOST_COMPANIONS = 3

export const detail = defineDetail({
  load: FlowFormApi['OaFormEntertain/GetByPage'],
  rows(record, { pickPersons }) {
    const choose = () =>
      pickPersons(membersOf(record.user_Infos), (picked) => {
        const chosen = companionsOf(picked, record.user_Infos)
        // A mere look changes nothing: the service words the names in its own way, and keeps more than may be chosen here.
        if (idsOf(chosen).join() === idsOf(listOf(record.user_Infos)).join()) return
        const user_Infos = chosen.slice(0, MOST_COMPANIONS)
        Object.assign(record, { user_Infos, entertain_ids: idsOf(user_Infos), entertain_names: namesOf(user_Infos) })
      })
    const nameMeal = (id: Id) => void (record.type_name = meals.value.find((one) => sameId(one.id, id))?.name ?? '')
    return [
      ['申请人', record.user_name],
      ['所在部门', record.dept_name],
      [
        '招待日期时间',
        record.entertain_date?.slice(0, 10),
        { code: 'entertain_date', input: day('招待日期', withTime(toRef(record, 'entertain_date'), true), '加载中...') },
      ],
      ['招待正餐类型', record.type_name, { code: 'type', input: mealField(toRef(record, 'type'), nameMeal) }],
      ['招待地点', record.entertain_address, { code: 'entertain_address', input: addressField(toRef(record, 'entertain_address')) }],
      ['招待人数', record.entertain_count],
      ['招待对象', record.entertain_object],
      [
        '招待陪同人员',
        record.entertain_names,
        { code: 'entertain_ids', input: tapped('招待陪同人员', () => record.entertain_names, '请选择陪同人员', choose) },
      ],
      ['人数合计', record.person_count],
      ['费用预算', record.fee, { code: 'fee', input: budgetField(toRef(record, 'fee')) }],
      record.resaon && ['申请事由', record.resaon, { quote: true }],
    ]
  },
  edit: {
    rights: 'each',
    offer() {
      loadPersonTree()
      return loadMeals()
    },
    needs: { entertain_address: '请先填写招待地点', fee: '请先填写费用预算', entertain_ids: '请先选择招待陪同人员' },
    save(record) {
      // Whoever corrects it decides on a day, no longer on a moment.
      const entertain_date = record.entertain_date && `${record.entertain_date.split(/[ T]/)[0]} 00:00:00`
      return FlowFormApi['OaFormEntertain/UpdateEntertain']({ context: { form_data: { ...record, entertain_date } } })
    },
    reloads: true,
  },
})
