/*
 * Serves a person's menu and the shortcuts on their home screen. The menu depends on the person
 * and on the edition, which is told from the Referer header; its first entry's children are
 * regrouped into functions. Shortcuts come from what the person saved, or else from a fixed list
 * matched against their menu.
 */
import { type Answers, type Ask, Refusal } from '../answers.ts'
import { formGroups } from '../company/form-groups.ts'
import { menuOf } from '../company/menu.ts'
import type { Person } from '../company/people.ts'

/**
 * enable, user_id and logo_color are added for shortcuts and are absent from the plain groups.
 */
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

/** A person's menu in the edition that asks. */
const menuFor = ({ person, request }: Ask) =>
  menuOf(person as Person, request.headers.get('Referer')?.includes('/Manager-H5/') ? 'manager' : undefined)
/** All its functions, group by group. */
const groupsFor = (ask: Ask) =>
  (menuFor(ask)[0]?.children ?? []).map(({ name: type_name, children }) => ({
    type_name,
    child: children.map(({ id, name, icon_path, link_url }): Function => ({ id, name, paths: icon_path, jump_url: link_url, type_name })),
  }))

/**
 * Flattened because the colour is looked up by form name, whatever the group.
 */
const forms = formGroups.flatMap(({ form_classify_list }) => form_classify_list)
/** What somebody has chosen before; other screens have given it a colour. */
const FIRST = ['地图监控', '请假单', '班次管理', '车辆例检', '加班单']
/**
 * By the person's id; saving replaces the whole list.
 */
const chosen = new Map<number, Function[]>()
/**
 * A saved list wins even when empty. Otherwise the order of FIRST is kept, and names missing from
 * this person's menu drop out.
 */
const chosenBy = (ask: Ask) =>
  chosen.get((ask.person as Person).id) ??
  FIRST.flatMap((name) => groupsFor(ask).flatMap(({ child }) => child.filter((one) => one.name === name))).map((one) => {
    // Functions that aren't forms find nothing here and get the standard colour.
    const form = forms.find(({ c_form_name }) => c_form_name === one.name)
    return { ...one, enable: 1, user_id: ask.person?.id, logo_color: form?.logo_color ?? '#0b62c4' }
  })

export const menu: Answers = {
  'SysMenu/GetMenuRecords': menuFor,
  'WorkPlace/GetCommonUseByUser': (ask) => {
    if (String(ask.data.user_id) !== String(ask.person?.id)) throw new Refusal('只能查看自己的常用功能')
    return chosenBy(ask)
  },
  'WorkPlace/AddCommonUse': ({ data, person }) => void chosen.set((person as Person).id, data.context),
  'WorkPlace/GetIconList': (ask) => groupsFor(ask).filter(({ type_name }) => type_name === '调度系统'),
}
