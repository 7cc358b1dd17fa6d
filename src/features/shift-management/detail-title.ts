import { byEdition } from '@/clients/runtime-config'

const TITLES = { enterprise: '车辆班次详情信息', manager: '车辆详情信息', dispatch: '车辆详情信息' }

/** The title under which a trip shows its fields; under "过站明细" it shows where its vehicle has passed. */
export const detailTitle = (): string => byEdition(TITLES)
