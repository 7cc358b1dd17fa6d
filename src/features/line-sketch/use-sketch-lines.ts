import { onMounted, type ShallowRef, shallowRef } from 'vue'
import { DriverStatsCommandClient } from '@/clients/dispatch/driver-stats'
import { readHost } from '@/clients/host'
import { isOk } from '@/clients/reply'
import { edition } from '@/clients/runtime-config'
import { useTimers } from '@/shell/screen'
import type { TreeNode } from '@/widgets/tree/tree-index'

/** Company > line as the phone app has it. Where that has none, the enterprise edition asks the service. */
export function useSketchLines(): ShallowRef<TreeNode | undefined> {
  const lines = shallowRef<TreeNode>()
  const { after } = useTimers()
  const take = (reply: { content?: { items?: TreeNode } } | undefined) => {
    if (isOk(reply)) lines.value = reply.content?.items
  }
  onMounted(() => {
    // The stations come first.
    after(500, async () => take(await readHost('native_getLineTree', undefined)))
    if (edition() !== 'enterprise') return
    after(1500, async () => {
      if (!lines.value?.children) take(await DriverStatsCommandClient.get_line_tree_for_app())
    })
  })
  return lines
}
