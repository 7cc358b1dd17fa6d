import type { Answers } from '../answers.ts'
import { lineTree, vehicleTree } from '../company/trees.ts'

export const monitoring: Answers = {
  get_safe_vehtree: () => ({ items: vehicleTree() }),
  get_line_tree_for_app: () => ({ items: lineTree() }),
}
