import { showToast } from 'vant'
import { type Ref, shallowRef } from 'vue'
import { AttendanceApi } from '@/clients/erp/attendance'
import { callHandler } from '@/clients/host'
import { describle, isOk, sameId } from '@/clients/reply'
import { NOBODY, signedInUser } from '@/clients/user'
import { confirmed } from '@/shell/confirm'
import { oneAtATime, within } from '@/shell/latest'
import { alerted, answeredOrTold, tell, tellMissing } from '@/shell/tell'
import { formatDate, formatDateTime } from '@/utils/date-format'
import type { Attachments } from '@/widgets/attachments'
import { withWait } from '@/widgets/wait'
import { askOwn } from './ask-own'
import { type Evaluation, evaluateClock, leavesEarly, PUNCHES } from './clock-rules'
import type { ClockGroup } from './use-clock-group'
import type { Whereabouts } from './whereabouts'

/** What the user adds to a punch; it stays until one is stored. */
export interface PunchDraft {
  photos: Attachments
  remark: Ref<string>
}

/** A punch of this visit, as the service has stored it. */
export interface StoredPunch {
  time_state: keyof typeof PUNCHES
  isInRange: boolean
  dcsj: string
  address: string
}

const ODD = { title: '异常打卡提示' }

/** What a tap on the clock button does. */
export function usePunch({ group, isInNone, shifts, loadGroup, loadShifts, loadSteps }: ClockGroup, where: Whereabouts, draft: PunchDraft) {
  const stored = shallowRef<StoredPunch>()
  /** The dialog that completes a punch, and whether it wants a photo. */
  const isOpen = shallowRef(false)
  const needsPhoto = shallowRef(false)

  function complete(photo: unknown) {
    needsPhoto.value = sameId(photo, 1)
    isOpen.value = true
  }

  async function uploaded() {
    while (isOpen.value && draft.photos.sending.length) await new Promise((later) => setTimeout(later, 100))
  }
  /** Whether the dialog holds all that the punch needs; else the user hears what is missing. */
  async function isComplete(): Promise<boolean> {
    const { photos, remark } = draft
    const wasSending = photos.sending.length > 0
    if (wasSending) await withWait(uploaded(), 120_000, '图片上传中...')
    // Closed meanwhile: the user has thought better of it.
    if (!isOpen.value) return false
    // A photo that wasn't stored has been told of: the user decides whether to go on without it.
    if (wasSending && !photos.pictures.length) return false
    const hasPhoto = photos.pictures.length > 0 || !needsPhoto.value
    if (hasPhoto && remark.value.trim()) return true
    tell(hasPhoto ? '未备注外勤打卡原因' : '未上传现场图片', 1500, 'warning')
    return false
  }

  const here = () => ({ isInRange: where.isInRange.value, position: where.position.value, address: where.address.value })
  async function store(at: Date, { time_state, ...times }: Evaluation, from: ReturnType<typeof here>) {
    if (!time_state) return
    const { type, state } = PUNCHES[time_state]
    const { kqsj, difference: minutes, wd_minutes, zd_minutes } = times
    await withWait(where.named())
    const [lon, lat] = from.position ?? where.position.value ?? []
    const punch = {
      kqz_id: shifts.value[0]?.kqz_id ?? '',
      type,
      state,
      kqri: formatDate(at),
      kqsj,
      dcsj: formatDateTime(at),
      is_wq: from.isInRange ? 0 : 1,
      minutes,
      lon,
      lat,
      img_url: draft.photos.pictures[0]?.url ?? null,
      remark: draft.remark.value,
      address: where.address.value || from.address,
      wd_minutes,
      zd_minutes,
    }
    const call = askOwn((user_id) => AttendanceApi['KqRecord/Add']({ context: { user_id, ...punch } }))
    const reply = await withWait(answeredOrTold(call), 30_000, '请稍后...')
    if (!reply) {
      // It may have been stored all the same: today's punches show it, and the dialog would hide them.
      isOpen.value = false
      const isUpToDate = await withWait(within(10_000, loadSteps()), undefined, '查询打卡结果...')
      await alerted(`没有收到打卡结果，${isUpToDate ? '是否成功请以“打卡结果”为准' : '“打卡结果”尚未更新，请稍后查看'}`, ODD)
      if (!isUpToDate) void loadSteps()
      return void loadShifts()
    }
    if (!isOk(reply)) return tell(describle(reply), 2000, 'fail')
    void loadSteps()
    // What the morning leaves to be made up moves the end of the day.
    void loadShifts()
    if (sameId(reply.context?.state, 5)) return alerted('上班打卡已生成，请勿重复打卡', ODD)
    const { dcsj, address } = reply.context ?? {}
    stored.value = { time_state, isInRange: !!from.isInRange, dcsj: dcsj ?? punch.dcsj, address: address ?? punch.address }
    draft.photos.clear()
    draft.remark.value = ''
    isOpen.value = false
    showToast({ type: 'success', message: '打卡成功' })
    callHandler('native_clockInComplete', 'native_clockInComplete')
  }

  /** `isFromDialog`: the tap comes with a photo and a remark. */
  const clickWorks = oneAtATime(async (isFromDialog = false): Promise<void> => {
    const at = new Date()
    // As it was at the tap: midnight forgets it.
    let from = here()
    if (isFromDialog && !(await isComplete())) return
    if (!(await withWait(signedInUser()))) return tellMissing(NOBODY)
    // Nobody hears that they are in no group before the service has been asked once more.
    if (isInNone.value) {
      isInNone.value = false
      if (await withWait(within(10_000, loadGroup()))) await withWait(where.named())
      if (isInNone.value) return alerted('该用户不在考勤组,无法打卡', ODD)
      from = here()
    }
    const { isInRange } = from
    if (!group.value || isInRange === undefined) {
      void loadGroup()
      return alerted(`正在获取${isInRange === undefined ? '当前位置' : '考勤组'},请稍后重试`, ODD)
    }
    const asked = loadShifts()
    await withWait(within(5000, asked))
    // Those that are known will do: a punch that is put off is a late one.
    if (!shifts.value.length) await withWait(asked)
    if (!shifts.value.length) return
    const rules = group.value
    const now = evaluateClock(at, rules, shifts.value)
    if (!now.time_state) return alerted('不在管理员设置的上班打卡时间范围,请查看考勤规则', ODD)
    if (!isInRange && sameId(rules.wq_clock, 2)) return alerted('不在考勤范围内，请联系管理员', ODD)
    if (!isInRange && !isFromDialog) return complete(rules.wq_photo_clock)
    if (isInRange && sameId(rules.photo_clock, 1) && !isFromDialog) return complete(rules.photo_clock)
    const question = { ...ODD, message: '未到下班时间,打卡后将记为早退', confirmButtonText: '确认打卡', cancelButtonText: '取消' }
    if (!leavesEarly(now.time_state) || (await confirmed(question))) await store(at, now, from)
  })
  return { stored, isOpen, needsPhoto, clickWorks }
}
