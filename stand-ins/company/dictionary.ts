/** Choices that forms offer, by code. A form finds its group by the label of its row. */
const groups: Record<string, [label: string, entries: string]> = {
  'accident-type': ['事故类型', '碰撞 刮擦 追尾 车内摔伤 其他'],
  'accident-lb': ['事故类别', '轻微事故 一般事故 重大事故'],
  'accident-zr': ['事故责任', '全责 主责 同责 次责 无责'],
  'accident-natures': ['事故性质', '行车事故 客伤事故 设备事故'],
  'accident-reason': ['事故原因', '疏忽大意 未保持车距 超速 对方违规 机件故障'],
  'accident-weather': ['天气', '晴 阴 雨 雪 雾'],
  'accident-ddlb': ['事故地点类别', '路口 路段 站点 场内'],
  'driver-violation-resource': ['驾驶员违规来源', '现场稽查 视频稽查 乘客投诉'],
  'driver-violation-project': ['违规项目', '未按站停靠 行车使用手机 未系安全带 服务态度'],
  'repair-management': ['维修类别', '小修 保养 抢修 事故维修'],
  repairing: ['维修中', '等厂家 等配件 尾气检测 完工未通过'],
  'oa-seal-type': ['印章类型', '公章 合同章 财务章 法人章'],
  oa_event_importance_info: ['重要程度', '普通 重要 紧急'],
  method_borrowing: ['借阅方式', '原件 复印件 电子版'],
  reception_type: ['招待类型', '早餐 午餐 晚餐'],
  'maintenance-type': ['保养类型', '首保 小保养 大保养'],
  'announcement-category': ['公告类别', '通知 新闻 制度'],
}

export interface DictionaryItem {
  i_id: number
  c_code: string
  c_name: string
}

/** One group for each code, in the order asked. Older screens read the entries under one key, newer ones under the other. */
export function dictionary(codes: string[]): { c_name: string; dic_detls: DictionaryItem[]; dic_details: DictionaryItem[] }[] {
  return codes.map((code) => {
    const [c_name, entries] = groups[code] ?? ['', '']
    const first = 100 * (Object.keys(groups).indexOf(code) + 1)
    const items = entries
      .split(' ')
      .filter(Boolean)
      .map((name, i) => ({ i_id: first + i + 1, c_code: String(i + 1), c_name: name }))
    return { c_name, dic_detls: items, dic_details: items }
  })
}

/** Groups of maintenance projects. */
export const projectGroups = ['发动机', '底盘', '电气', '车身'].map((c_name, i) => ({ i_id: i + 1, c_name }))
