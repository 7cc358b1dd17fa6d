/** Kinds of leave by their `type`, from 1; 0 is none. */
export const LEAVE_NAMES: readonly string[] =
  ' 公出 事假 丧假 病假 年假 婚假 产假 哺乳假 工伤假 陪产假 育儿假 独生子女陪护父母假 调休'.split(' ')
