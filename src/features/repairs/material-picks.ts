import { type RepairOrder, RepairOrderApi } from '@/clients/erp/repair-order'
import { answered, type ErpReply } from '@/clients/erp/request'
import { describle, isOk } from '@/clients/reply'
import { byEdition } from '@/clients/runtime-config'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'

type Fact = readonly [label: string, value: unknown]
/** A material that was handed out for an order, as its card shows it. */
export interface PickCard {
  code: string
  date: string
  name: string
  figures: readonly Fact[]
  facts: readonly Fact[]
}

const cardsOf = <T>(reply: ErpReply<{ list: T[] }> | undefined, card: (record: T) => PickCard) =>
  isOk(reply) ? { rows: listOf(reply.context?.list).map(card) } : { refused: describle(reply) }

const yuan = (amount: unknown) => `${amount ?? ''}\u00a0元`

/** Every issue with its price. */
async function loadIssues({ work_code }: RepairOrder) {
  // Asked for no number, the service might send those of all orders.
  if (!work_code) return { rows: [] }
  const asked = answered(RepairOrderApi['MaintRepairOrder/GetMaterialByOrder']({ work_code }))
  return cardsOf(await withWait(asked, undefined, '物料加载中...'), (issue) => ({
    code: issue.leave_num,
    date: (issue.leave_date ?? '').slice(0, 10),
    name: issue.material_name,
    figures: [
      ['数量：', `${issue.count ?? ''}\u00a0个`],
      ['单价：', yuan(issue.price)],
      ['金额：', yuan(issue.total_price)],
    ],
    facts: [
      ['总金额', yuan(issue.total_price)],
      ['出库仓库', issue.house_name],
      ['领料人', issue.pick_name],
    ],
  }))
}

/** Nobody's prices show in the manager's edition. */
const loadPickRecords = async ({ id }: RepairOrder) =>
  cardsOf(await answered(RepairOrderApi['MaintRepairPick/GetByPage']({ order_ids: [id] })), (pick) => ({
    code: pick.code,
    date: pick.pick_date,
    name: pick.material_name,
    figures: [
      ['数量：', pick.count],
      ['单价：', '0'],
      ['金额：', '0'],
    ],
    facts: [
      ['总金额', '0'],
      ['出库仓库', pick.warenhouse_name],
      ['领料人', pick.pick_user_name],
    ],
  }))

const MANAGER = { load: loadPickRecords, tabs: ['领取记录', '退料记录'], alwaysTabs: false }
export const pickRules = () =>
  byEdition({
    enterprise: { load: loadIssues, tabs: ['出库记录', '退料入库记录'], alwaysTabs: true },
    manager: MANAGER,
    dispatch: MANAGER,
  })
