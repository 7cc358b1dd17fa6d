import DirectionRow from '@/widgets/bars/DirectionRow.vue'
import HeadLine from '@/widgets/bars/HeadLine.vue'
import { DetailNavHead, DocumentNavHead, departmentHeader, FormNavHead, headerBack } from '@/widgets/bars/index.ts'
import LineTitle from '@/widgets/bars/LineTitle.vue'
import PeriodRow from '@/widgets/bars/PeriodRow.vue'
import type { Entries } from './entry.ts'

const long = '重大活动保障期间车辆临时调配申请单详情'
const list = ['审批单', '预约', '预约记录'].map((name, id) => ({ id, name }))

export const bars: Entries = {
  headerBack: {
    widget: headerBack,
    cases: { 菜单: { title: '详情', list }, 完成: { title: '事故编辑', list }, 选择: { title: '选择车辆' }, 长: { title: long, list } },
  },
  departmentHeader: { widget: departmentHeader, cases: { 编辑: { title: '稽查详情' } } },
  FormNavHead: { widget: FormNavHead, cases: { 请假单: { title: '请假单' } } },
  DetailNavHead: { widget: DetailNavHead, cases: { 编辑: { title: '详情', rightBtnTitle: '编辑' } } },
  DocumentNavHead: {
    widget: DocumentNavHead,
    cases: { 报修: { title: '报修', right: '提交' }, 长: { title: long, right: '保存并继续填写' } },
  },
  LineTitle: { widget: LineTitle, cases: { 线路: { name: '18路' }, 长: { name: long } } },
  HeadLine: { widget: HeadLine, cases: { 合计: { label: '合计', value: 12 }, 长: { label: '线路', value: long } } },
  PeriodRow: {
    widget: PeriodRow,
    cases: {
      天: { from: '2024-05-01', to: '2024-05-07' },
      长: { from: '2024-05-01 00:00:00', to: '2024-05-07 23:59:59', open: true },
    },
  },
  DirectionRow: {
    widget: DirectionRow,
    cases: {
      上行: { direction: '上行', from: '火车站', to: '公交总站' },
      长: { direction: '下行', tone: 'is-orange', from: long, to: long },
    },
  },
}
