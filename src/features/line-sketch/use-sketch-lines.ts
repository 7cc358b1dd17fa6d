import { type ShallowRef, shallowRef } from 'vue'
import { DriverStatsCommandClient } from '@/clients/dispatch/driver-stats'
import { readHost } from '@/clients/host'
import { describle, isOk } from '@/clients/reply'
import { edition } from '@/clients/runtime-config'
import { within } from '@/shell/latest'
import { untilItComes } from '@/shell/missing'
import { childrenOf, type TreeNode } from '@/widgets/tree/tree-index'

/** Company > line as the phone app has it. Where that has none, or takes its time, the enterprise edition asks the service. */
export function useSketchLines(): ShallowRef<TreeNode | undefined> {
  const lines = shallowRef<TreeNode>()
  const take = (reply: { content?: { items?: TreeNode } } | undefined) => {
    const tree = isOk(reply) ? reply.content?.items : undefined
    // The phone app's may come late and empty.
    if (childrenOf(tree).length || !lines.value) lines.value = tree
  }
  untilItComes(async () => {
    const asksService = edition() === 'enterprise'
    // The stations come first.
    await new Promise((resolve) => setTimeout(resolve, 500))
    await within(asksService ? 1000 : 10_000, readHost('native_getLineTree', undefined).then(take))
    if (lines.value?.children) return true
    const reply = asksService ? await DriverStatsCommandClient.get_line_tree_for_app() : undefined
    take(reply)
    return !!lines.value?.children || describle(reply)
  })
  return lines
}
