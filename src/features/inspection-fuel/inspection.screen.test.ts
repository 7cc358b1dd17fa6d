import { afterEach, expect, test } from 'vitest'
import { addPerson, fileForm } from '../../../tests/screens/file-form'
import { closeApp, enter, fromHost, holds, hostCalls, openApp, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(closeApp)

// biome-ignore lint/suspicious/noExplicitAny: forms have their own fields
const formData = (name: string) => (sent(name).at(-1) as any)?.context.form_data

test('an inspection goes from the form through approval to the records', async () => {
  const router = await openApp('/routineInspection', { person: 'wang' })
  await holds('例检人员', '王建国')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('例检人员')
  for (const name of ['清江公交公司', '维修车间', '何军']) await tap(name)
  await holds('例检人员', '何军')
  for (const name of ['例检时间', '确认']) await tap(name)
  await tap('车牌号')
  await tap('车牌号:赣C·01004D')
  await tap('驾驶员')
  fromHost('clickBack')
  await holds('驾驶员', '')
  expect(hostCalls.some(({ name }) => name === 'native_goBack')).toBe(false)
  await tap('驾驶员')
  await enter('搜索', '刘')
  await tap('刘洋')
  await enter('例检情况', '左后轮胎磨损')
  await tap('提交')
  await expect
    .poll(() => formData('VehicleCheck/Add'))
    .toMatchObject({ driver_id: 1004, describe: '左后轮胎磨损', id: null, files: [], img_list: [] })
  await sees('赣C·01004D的车辆例检')
  await sees('例检人 何军')
  await sees('驾驶员 刘洋')

  // The next inspection is for somebody else, along the same way.
  router.back()
  await holds('例检人员', '')
  await holds('例检情况', '')
  await sees('分管领导审批')
  await sees('陈静')
  // A look at the records leaves the next one half filled.
  await enter('例检情况', '灯光正常')
  await tap('菜单')
  await tap('查看记录')
  await sees('例检历史记录')
  await tap('何军提交的车辆例检')
  await sees('赣C·01004D的车辆例检')
  for (const path of ['/routineHis', '/routineInspection']) {
    fromHost('clickBack')
    await expect.poll(() => router.currentRoute.value.path).toBe(path)
  }
  await holds('例检情况', '灯光正常')
})

test('an inspection goes out without approvers when the service refuses to name them', async () => {
  await openApp('/routineInspection', { person: 'wang', troubles: [{ name: 'GetByFormData', kind: 'refused', text: '审批流程未配置' }] })
  await holds('例检人员', '王建国')
  await tap('关闭')
  for (const name of ['例检时间', '确认', '车牌号', '车牌号:赣C·01004D', '驾驶员', '刘洋']) await tap(name)
  await enter('例检情况', '正常')
  await tap('提交')
  await expect.poll(() => sent('VehicleCheck/Add')).toMatchObject([{ context: { step_data: [] } }])
})

test('an approver adds a signer to an inspection', async () => {
  const files = ['/files/1.png', '/files/%E5%B9%B4%E6%A3%80%E8%A1%A8.pdf']
  const detail_id = fileForm(1050, { driver_id: 1004, check_date: '2024-06-03 08:30', describe: '正常', files })
  await openApp('/routineDetails', { person: 'li', query: { detaile: JSON.stringify({ detail_id }) } })
  await sees('年检表.pdf')
  expect(document.querySelectorAll('.van-uploader__preview-image')).toHaveLength(1)
  await tap('更多')
  await tap('加签')
  await addPerson('加签审批人', '清江公交公司', '调度中心', '张伟')
  await sees('张伟')
  await tap('提交')
  await expect.poll(() => sent('FlowRecord/Check')).toMatchObject([{ context: { state: 7, add_user_ids: [1003] } }])
})
