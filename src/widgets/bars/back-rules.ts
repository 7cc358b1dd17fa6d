import { closeWebView } from '@/clients/host'
import { type Edition, edition } from '@/clients/runtime-config'
import { stepBack, stepsBack } from '@/shell/navigation'

const WAYS = { closeWebView, stepBack, twoStepsBack: () => stepsBack(2) }
/** What a back arrow does: a way back of its own, or an event by which the screen decides. */
type BackAct = keyof typeof WAYS | (string & {})

interface BackRule {
  /** Titles, compared whole, under what the arrow does there. */
  titles: Partial<Record<BackAct, readonly string[]>>
  other: BackAct
}
type ByEdition = Partial<Record<Edition, BackRule>>

const PICKERS = ['选择车辆', '选择驾驶员', '选择线路', '选择经办人']

/** Titles are behaviour: a screen that lays a picker over itself gives its bar the picker's title. */
const BACK_RULES = {
  headerBack: {
    enterprise: {
      titles: {
        closeWebView: ['发送短信', '详情', '班次管理', '事故管理', '建议反馈', '考勤', '日志详情', '关于', '物料详情'],
        closeSelect: [...PICKERS, '请选择', '车辆详情信息'],
        close_accidentCost: ['编辑事故费用'],
        return_Record: ['反馈详情'],
      },
      other: 'stepBack',
    },
    manager: {
      titles: {
        closeWebView: ['发送短信', '班次管理', '事故管理', '建议反馈', '考勤'],
        closeSelect: PICKERS,
        twoStepsBack: ['编辑事故费用'],
      },
      other: 'stepBack',
    },
    dispatch: { titles: { closeWebView: ['发送短信', '班次管理', '考勤'] }, other: 'stepBack' },
  },
  departmentHeader: {
    enterprise: {
      titles: {
        closeWebView: ['发送短信', '班次管理', '事故管理'],
        closeSelect: ['选择车辆', '选择驾驶员', '责任部门', '处罚依据', '选择线路'],
      },
      other: 'stepBack',
    },
    manager: {
      titles: {
        closeWebView: ['发送短信', '班次管理', '事故管理'],
        closeSelect: ['选择车辆/驾驶员', '责任部门', '处罚依据'],
        twoStepsBack: ['编辑事故费用'],
      },
      other: 'stepBack',
    },
  },
  FormNavHead: {
    enterprise: { titles: { stepBack: ['详情'] }, other: 'goBack' },
    manager: { titles: {}, other: 'goBack' },
  },
  DetailNavHead: { enterprise: { titles: { closeWebView: ['详情'] }, other: 'goBack' } },
  DocumentNavHead: {
    enterprise: { titles: { stepBack: ['文档阅读'], clickLeft: ['报修', '公文筛选'] }, other: 'closeWebView' },
    manager: { titles: { clickLeft: ['报修'] }, other: 'closeWebView' },
  },
} satisfies Record<string, ByEdition>

/** What the arrow of this bar does under this title on this page. */
export function backAct(bar: keyof typeof BACK_RULES, title: string): BackAct {
  const rule = (BACK_RULES[bar] as ByEdition)[edition()]
  const found = Object.entries(rule?.titles ?? {}).find(([, titles]) => titles?.includes(title))
  return found?.[0] ?? rule?.other ?? 'stepBack'
}

/** Goes the way that the title names, or lets the screen know. */
export function goBackBy(bar: keyof typeof BACK_RULES, title: string, tellScreen: (event: string) => void): void {
  const act = backAct(bar, title)
  const way = (WAYS as Partial<Record<BackAct, () => void>>)[act]
  if (way) way()
  else tellScreen(act)
}
