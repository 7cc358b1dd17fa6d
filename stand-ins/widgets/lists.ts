import { defineComponent, h } from 'vue'
import logo from '@/look/drawings/logo.svg'
import { AttachmentBlock, AttachmentList, useAttachments } from '@/widgets/attachments/index.ts'
import { noData, PullScroll, usePagedList } from '@/widgets/lists/index.ts'
import SwipeCard from '@/widgets/lists/SwipeCard.vue'
import { withWait } from '@/widgets/wait.ts'
import type { Entries } from './entry.ts'

const later = <T>(value: T) => new Promise<T>((resolve) => setTimeout(resolve, 600, value))

const Rows = defineComponent({
  props: { rows: { type: Number, required: true }, refused: { type: String, default: '' } },
  setup(props) {
    const list = usePagedList<number>({
      more: 'total',
      async load(page, size) {
        if (props.refused) return later({ refused: props.refused })
        const rows = Array.from({ length: props.rows }, (_, i) => i + 1).slice((page - 1) * size, page * size)
        return later({ rows, total: props.rows })
      },
    })
    void withWait(list.reload())
    return () =>
      h(PullScroll, { list }, () =>
        list.rows.map((row) =>
          h('article', { class: 'ui-card' }, [
            h('h2', { class: 'ui-head' }, [h('span', `王建国提交的第${row}张请假单`), h('em', { class: 'ui-badge is-blue' }, '审批通过')]),
            h('dl', { class: 'ui-facts is-small' }, h('div', [h('dt', '请假类型'), h('dd', '年假')])),
          ]),
        ),
      )
  },
})

const Attachments = defineComponent({
  props: { addTile: Boolean },
  setup({ addTile }) {
    const attachments = useAttachments({ addTile })
    return () => h(AttachmentBlock, { attachments })
  },
})

const pictures = Array.from({ length: 5 }, () => ({ url: logo }))
const files = [
  { url: '1', name: '高铁订票确认单.pdf', size: 190_894 },
  { url: '2', name: '关于调整端午节期间城乡公交线路运营时间及发车间隔的通知（第三次修订稿）.docx', size: 12_190_894 },
]

export const lists: Entries = {
  PullScroll: { widget: Rows, cases: { 三页: { rows: 25 }, 空: { rows: 0 }, 拒绝: { rows: 0, refused: '您没有查看审批记录的权限' } } },
  noData: { widget: noData },
  SwipeCard: {
    widget: SwipeCard,
    cases: {
      可删: { title: '赣C·01001D', state: '已审核', check: 1, editable: true, removable: true },
      锁定: { title: '赣C·01001D', state: '未审核', check: 0, editable: true, removable: '作废', locked: true },
    },
  },
  AttachmentBlock: { widget: Attachments, cases: { 图标: {}, 图标和方块: { addTile: true } } },
  AttachmentList: { widget: AttachmentList, cases: { 可删: { pictures, files, removable: true }, 只读: { pictures, files } } },
}
