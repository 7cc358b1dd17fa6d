import { type Answers, Refusal } from '../answers.ts'
import { formGroups } from '../company/form-groups.ts'
import { menuOf } from '../company/menu.ts'
import type { Person } from '../company/people.ts'

interface Function {
  id?: number
  enable?: number
  user_id?: number
  name: string
  paths: string
  jump_url: string
  type_name: string
  logo_color?: string
}

/** All functions of a person's menu, group by group. */
const groupsFor = (person: Person) =>
  (menuOf(person)[0]?.children ?? []).map(({ name: type_name, children }) => ({
    type_name,
    child: children.map(({ id, name, icon_path, link_url }): Function => ({ id, name, paths: icon_path, jump_url: link_url, type_name })),
  }))

const forms = formGroups.flatMap(({ form_classify_list }) => form_classify_list)
/** What somebody has chosen before; the approval centre has given its forms a picture and a colour. */
const FIRST = ['地图监控', '请假单', '班次管理', '车辆例检', '加班单']
const chosen = new Map<number, Function[]>()
const chosenBy = (person: Person) =>
  chosen.get(person.id) ??
  FIRST.flatMap((name) => groupsFor(person).flatMap(({ child }) => child.filter((one) => one.name === name))).map((one) => {
    const form = forms.find(({ c_form_name }) => c_form_name === one.name)
    return { ...one, enable: 1, user_id: person.id, ...(form && { paths: form.logo_url, logo_color: form.logo_color }) }
  })

export const menu: Answers = {
  'WorkPlace/GetCommonUseByUser': ({ data, person }) => {
    if (String(data.user_id) !== String(person?.id)) throw new Refusal('只能查看自己的常用功能')
    return chosenBy(person as Person)
  },
  'WorkPlace/AddCommonUse': ({ data, person }) => void chosen.set((person as Person).id, data.context),
  'WorkPlace/GetIconList': ({ person }) => groupsFor(person as Person).filter(({ type_name }) => type_name === '调度系统'),
}
