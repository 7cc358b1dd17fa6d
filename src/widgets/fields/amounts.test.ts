import { expect, test } from 'vitest'
import { ref } from 'vue'
import type { Amount } from '@/clients/erp/types'
import { keepExact, rounded } from './amounts'

test.each<[Amount | null, Amount | null]>([
  ['12.345', 12.35],
  ['1.005', 1],
  ['12.3', '12.3'],
  ['99', '99'],
  ['120', 120],
  ['007', 7],
  ['12.', '12'],
  ['-', ''],
  ['', ''],
  [null, null],
])('an amount of %j becomes %j', (typed, held) => expect(rounded(typed)).toBe(held))

test.each<[string, Amount, 'amount' | 'count']>([
  ['0', 0, 'amount'],
  ['12.55', 12.55, 'amount'],
  ['012', '', 'amount'],
  ['12.', '', 'amount'],
  ['12.555', '', 'amount'],
  ['-3', '', 'amount'],
  ['5', 5, 'count'],
  ['05', '', 'count'],
  ['0', '', 'count'],
])('%s is held as %j where an exact %3$s belongs', (typed, held, kind) => {
  const value = ref<Amount | null>(typed)
  keepExact(value, kind)()
  expect(value.value).toBe(held)
})
