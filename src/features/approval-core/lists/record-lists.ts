import type { Component } from 'vue'
import type { Id } from '@/clients/erp/types'
import { closeWebView } from '@/clients/host'
import { byEdition, edition } from '@/clients/runtime-config'
import { currentRoute, givenRecord } from '@/shell/navigation'
import { FlowSubmitTable } from '../flow-submit-table'
import MyApplication from '../myApplication.vue'
import Commissionitem from './commissionitem.vue'

type Group = readonly [name: string, object_ids: Id[]]

/** The lists of approval records are one screen: here is what differs. */
interface RecordList {
  /** Titles and what they list; several are chosen between in the title bar. */
  boxes: readonly (readonly [title: string, box: 'FlowRecord/GetWait' | 'FlowRecord/GetFinish' | 'FlowRecord/GetSubmit'])[]
  /** Codes of the forms listed; several sets are tabs. */
  groups: readonly [Group, ...Group[]]
  card: Component
  /** What the arrow does where it isn't one step back. */
  leave?: () => void
  /** A refusal is told, not only shown where the rows would be. */
  tells?: boolean
  /** Keeps its rows until they are pulled down, or a form has gone out; else they come afresh whenever the screen shows. */
  keeps?: boolean
  /** Said of a record that has no screen here. */
  elsewhere?: string
}

const DOCUMENTS = [30, 40]
const FORMS = Object.values(FlowSubmitTable).map(({ object_id }) => object_id)
const formsBut = (...left: number[]) => FORMS.filter((code) => !left.includes(code))

const ATTENDANCE = [1000, 1010, 1060]
/** The company's cars have lists of their own. */
const CARS = [20, 21, 1220, 1230, 1260]
/** One's own applications are asked for in another order, which the rest follows. */
const OWN_FIRST = [1000, 1010, 30, 40, 1050, 1060, 1070, 1200, 1110, 1120, 1130, 1140, 1170, 1080, 1100, 1180, 1150, 1210, 1160, 1090, 1190]
const CODES = {
  enterprise: {
    all: [...DOCUMENTS, ...FORMS],
    attendance: ATTENDANCE,
    common: formsBut(...ATTENDANCE),
    own: [...OWN_FIRST, ...formsBut(...OWN_FIRST, ...CARS)],
  },
  manager: { all: [30, 40, 1000, 1010], attendance: [1000, 1010], common: [1000], own: [1000, 1010, 30, 40] },
}
const isManager = () => edition() === 'manager'
const codes = () => byEdition(CODES)

const ownRecords = (title: string, object_ids: Id[], leave?: () => void): RecordList => ({
  boxes: [[title, 'FlowRecord/GetSubmit']],
  groups: [['', object_ids]],
  card: MyApplication,
  leave,
  tells: true,
  keeps: isManager(),
})

/** By the name of the route. */
const recordLists = {
  commission(): RecordList {
    const { all, attendance, common } = codes()
    return {
      boxes: [
        ['待办', 'FlowRecord/GetWait'],
        ['已办', 'FlowRecord/GetFinish'],
        ['我发起的待办', 'FlowRecord/GetSubmit'],
      ],
      groups: [
        ['全部', all],
        ['公文审批', DOCUMENTS],
        ['考勤审批', attendance],
        ['普通审批', common],
      ],
      card: Commissionitem,
    }
  },
  MyApplication: () => ({ ...ownRecords('我的申请', codes().own), elsewhere: isManager() ? undefined : '请在电脑端查看消息' }),

  /** What the title bar of a form opens. */
  'application-Record': () =>
    ownRecords(`${currentRoute().query.title ?? ''}历史记录`, [String(givenRecord('object') ?? '')], closeWebView),
  vacateitem: () => ownRecords('请假单历史记录', [1000]),
  travelHistory: () => ownRecords('出差单历史记录', [1060]),
  routineHis: () => ownRecords('例检历史记录', [1050]),
  historyOfOvertimeOrders: () => ownRecords('加班单历史记录', [1010], isManager() ? undefined : closeWebView),
}
export const recordListOf = (route: unknown): RecordList => recordLists[route as keyof typeof recordLists]()
