import { h, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Id, PersonRecord, VehicleRecord } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { defineApply } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { area, minute, picked } from '@/widgets/fields'
import FormSearchList from '@/widgets/search/FormSearchList.vue'
import { inspectedVehicles, knownDrivers, useMasterList } from './master-lists'

export const apply = defineApply({
  order: '车辆例检',
  layout: layouts.inspection,

  create: () => ({ user_id: '' as Id, driver_id: '' as Id, check_date: '', describe: '', vehicle_id: '' as Id }),

  setup(form) {
    const { check_date, describe } = toRefs(form)
    const vehicles = useMasterList(inspectedVehicles)
    const drivers = useMasterList(knownDrivers)

    return {
      fields: [
        minute('例检时间', check_date, '请选择时间', { emptiedByWheel: true }),
        picked(
          '车牌号',
          () => vehicles.value.find(({ id }) => sameId(id, form.vehicle_id))?.lp_num ?? '',
          '请选择车辆',
          (onCloseSearch) =>
            h(FormSearchList<VehicleRecord>, {
              searchList: vehicles.value,
              types: 1,
              onSelectList: (vehicle) => void (form.vehicle_id = vehicle?.id ?? ''),
              onCloseSearch,
            }),
          { title: '选择车辆' },
        ),
        picked(
          '驾驶员',
          () => drivers.value.find(({ id }) => sameId(id, form.driver_id))?.name ?? '',
          '请选择驾驶员',
          (onCloseSearch) =>
            h(FormSearchList<PersonRecord>, {
              searchList: drivers.value,
              mode: 'driver',
              onSelectList: (driver) => void (form.driver_id = driver?.id ?? ''),
              onCloseSearch,
            }),
          { title: '选择驾驶员' },
        ),
        area('例检情况', describe, '请输入例检情况'),
      ],
      // The next inspection chooses from the vehicles as they are by then.
      reset: () => void inspectedVehicles().then((found) => void (typeof found === 'string' || (vehicles.value = found))),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['VehicleCheck/GetById'],
  idFrom: ({ object_id }) => object_id,
  title: ({ vehicle_name }) => `${vehicle_name ?? ''}的车辆例检`,
  ownTitle: true,
  hidesBehalf: true,
  attachmentsLabel: '图片',
  rows: (record) => [
    ['发起人部门', record.dept_name],
    ['例检人', record.user_name],
    ['例检时间', record.check_date],
    ['驾驶员', record.driver_name],
    ['车牌号', record.vehicle_name],
    ['例检情况', record.describe],
  ],
})
