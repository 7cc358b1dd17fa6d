import { expect, test } from 'vitest'
import type { Id } from '@/clients/erp/types'
import { nameOf } from './choice'

const ORDER = [
  { id: 0, name: '最前' },
  { id: 7, name: '最后' },
]
test.each<[Id | null, string, string]>([
  [0, '', '最前'],
  ['7', '旧名', '最后'],
  [3, '停用的类别', '停用的类别'],
  [null, '停用的类别', ''],
  ['', '', ''],
])('a field that holds %j, stored as %j, reads %j', (id, stored, reads) => expect(nameOf(id, ORDER, stored)).toBe(reads))
