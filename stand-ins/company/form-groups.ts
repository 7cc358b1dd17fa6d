/** Its forms are still listed, but don't count. */
const RETIRED = '停用表单'
/** Forms of the approval centre by group: title, colour, and of each form its name, icon and the route of its apply screen. */
const GROUPS: [title: string, colour: string, forms: [name: string, icon: string, route: string | null][]][] = [
  [
    '考勤',
    '#0b62c4',
    [
      ['请假单', 'leave', 'vacate'],
      ['加班单', 'overtime', 'overtime'],
      ['出差单', 'trip', 'travelAlone'],
      ['公出', 'outing', 'officialBusiness'],
    ],
  ],
  [
    '行政',
    '#4b5f7e',
    [
      ['工作处理单', 'document', 'workProcess'],
      ['用印申请单', 'stamp', 'sealApplication'],
      ['合同审批', 'contract', 'contractProcess'],
      ['档案借阅单', 'archive', 'archivesBorrowing'],
      ['新闻信息单', 'news', 'newsInformation'],
      ['企业证照借用', 'certificate', 'enterpriseCertificateLend'],
      ['人事档案借阅单', 'id-card', 'personnelFiles'],
      ['项目业务审批单', 'approval', 'projectBusiness'],
      ['电脑端表单', 'list', null],
    ],
  ],
  [
    '财务',
    '#96590a',
    [
      ['报销单', 'receipt', 'Reimbursement'],
      ['业务招待单', 'reception', 'businessServeProcess'],
      ['费用支出', 'wallet', 'costSpending'],
      ['预支款申请', 'money', 'cashAdvance'],
    ],
  ],
  [
    '工会',
    '#94395a',
    [
      ['工会议案', 'union', 'workUnionProposal'],
      ['党委会议案', 'party', 'partyCommitteeProposal'],
      ['工会工作处理单', 'document', 'workUnionProcess'],
      ['工会会议纪要', 'meeting', 'workMeetingMinutes'],
      ['工会合同审批', 'contract', 'workUnionContractProcess'],
      ['工会领款单', 'money', 'workWithdrawMoney'],
      ['工会报销单', 'receipt', 'guildReimbursementForm'],
    ],
  ],
  [
    '车辆',
    '#0b7a71',
    [
      ['车辆例检', 'inspection', 'routineInspection'],
      ['公车加油申请', 'fuel', 'busRefuel'],
      ['公车维修申请', 'repair', 'busMaintain'],
      ['公车保养申请', 'upkeep', 'busUpkeep'],
      ['公车年审', 'certificate', ''],
    ],
  ],
  [RETIRED, '#4b5f7e', [['旧用车单', 'car', 'oldCar']]],
]

export const formGroups = GROUPS.map(([c_type_name, logo_color, forms]) => ({
  c_type_name,
  form_count: c_type_name === RETIRED ? 0 : forms.length,
  form_classify_list: forms.map(([c_form_name, , jump_url]) => ({
    c_form_name,
    logo_url: `/download/审批单/${c_form_name}.png`,
    logo_color,
    jump_url,
    section_name: c_type_name,
  })),
}))

/** Icon of a form, for the picture that its tile asks for by name. */
export const formIcon = (name: string): string | undefined => GROUPS.flatMap(([, , forms]) => forms).find(([form]) => form === name)?.[1]
