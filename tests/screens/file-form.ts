import { expect, vi } from 'vitest'
import { formKinds } from '../../stand-ins/company/form-kinds'
import { people } from '../../stand-ins/company/people'
import { erpAnswers } from '../../stand-ins/erp'
import { find, tap } from './harness'

/** Asks the ERP service as somebody, without a screen. */
export const askAs = (account: string, name: string, data: object) =>
  // biome-ignore lint/suspicious/noExplicitAny: as the endpoint answers
  erpAnswers[name]?.({ data, person: people.find((one) => one.account === account) } as never) as any

/** Files a form of 王建国's, perhaps by somebody else's hand, with 陈静 wherever he has to choose an approver, and gives its id. */
export function fileForm(object_id: number, form: object, copies: number[] = [], by = 'wang'): number {
  const form_data = { user_id: 1001, ...form }
  const steps = askAs(by, 'FlowManage/GetByFormData', { user_id: form_data.user_id, object_id, form_data })
  for (const step of steps) if (step.oper_type === 1 && !step.is_empty && !step.users.length) step.users = [{ id: 1005, name: '陈静' }]
  for (const step of steps) if (step.oper_type === 3 && !step.users.length) step.users = copies.map((id) => ({ id }))
  const submit = formKinds.find((kind) => kind.object_id === object_id)?.submit ?? ''
  return askAs(by, submit, { context: { form_data, step_data: steps, type: 2 } }).id
}

/** Taps the add mark beside `words`, or the words themselves, and picks a person as soon as the tree has come. */
export async function addPerson(words: string, ...path: string[]): Promise<void> {
  const openPicker = () => {
    const beside = find(words)?.closest('li')?.querySelector<HTMLElement>('[aria-label=添加]')
    ;(beside ?? find(words))?.click()
    return find('全部')?.textContent?.trim() === '全部'
  }
  await expect.poll(openPicker, { message: 'persons are still loading' }).toBe(true)
  for (const name of path) await tap(name)
  await tap('确认')
  await expect.poll(() => find('全部')).toBeFalsy()
}

/** Opens a field's tree of persons and picks from it: the persons, and perhaps the right to choose one, have to come first. */
export async function choosePerson(field: string, ...path: string[]): Promise<void> {
  const openTree = () => {
    if (!find('清江公交公司')) find(field)?.click()
    return find('清江公交公司')
  }
  await expect.poll(openTree, { message: `no persons for ${field}` }).toBeTruthy()
  for (const name of path) await tap(name)
  if (path.length) await expect.poll(() => find('清江公交公司')).toBeFalsy()
}

/** The clock goes on by the pause between two taps on "保存草稿" or "提交". `vi.restoreAllMocks` sets it back. */
export function passPause(): void {
  const ahead = Date.now() + 5000 - performance.now()
  vi.spyOn(Date, 'now').mockImplementation(() => Math.round(performance.now() + ahead))
}
