/** The dispatch edition only shows what clocking in looks like: these words stand where a driver's own would. */
export const SAMPLE = { driver: '司机姓名', duty: '线路名称\u00a0\u00a0车牌号', place: '打卡地点名称', due: '06:30' }
