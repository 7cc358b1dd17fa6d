import { DetailNavHead, DocumentNavHead, departmentHeader, FormNavHead, headerBack } from '@/widgets/bars/index.ts'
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
}
