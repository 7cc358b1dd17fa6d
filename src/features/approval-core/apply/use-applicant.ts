import { reactive, shallowRef, watchEffect } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import { ViolationApi } from '@/clients/erp/violation'
import { isOk, sameId } from '@/clients/reply'
import { NOBODY, signedInUser } from '@/clients/user'
import { within } from '@/shell/latest'
import { untilItComes } from '@/shell/missing'
import { listOf } from '@/utils/list-of'
import { indexTree } from '@/widgets/tree/tree-index'
import { pickerTree } from '../people/person-tree'
import type { Applicant, ApplyLayout } from './apply-form'
import { COMING } from './flow-preview'

/** Who hands the form in, and for whom. The form gets what it has a name for. */
export function useApplicant(form: Record<string, unknown>, { keys, labels, profile, departmentOf }: ApplyLayout, form_id: number) {
  // What isn't known yet stands there too: it takes the place of another applicant's.
  const self: Applicant = { id: '', name: '', department: undefined, dept_id: undefined }
  const applicant = reactive<Applicant>({ ...self })
  /** Whether the user may hand in this form for others. */
  const hasBehalfAuth = shallowRef(false)

  function put(person: Partial<Applicant>): void {
    Object.assign(applicant, person)
    for (const [field, value] of Object.entries(person)) {
      const key = keys[field as keyof Applicant]
      if (key in form && value !== undefined) form[key] = value
    }
  }

  // The name of somebody who is known by the id alone.
  watchEffect(() => {
    if (!applicant.id || applicant.name) return
    const isThis = ({ i_id }: { i_id?: unknown }) => sameId(i_id, applicant.id)
    const name = sameId(self.id, applicant.id) ? self.name : indexTree(pickerTree.value, 'users').items.find(isThis)?.name
    if (name) put({ name })
  })

  /** Whether it has come. */
  async function askProfile(): Promise<boolean> {
    const reply = await answered(ViolationApi['SysPerson/GetByApp'](profile))
    if (!isOk(reply)) return false
    const own = departmentOf([...listOf(reply.context?.departments)])
    Object.assign(self, { department: own?.c_pname ?? '', dept_id: own?.i_group_id })
    // A draft or a choice that was quicker stands, but few of them know the department's id.
    if (applicant.department === undefined) put({ department: self.department })
    if (applicant.dept_id === undefined && !form[keys.dept_id]) put({ dept_id: self.dept_id })
    return true
  }

  untilItComes(async () => {
    const reply = await answered(FlowFormApi['FlowManage/GetBehalfById']({ form_id }))
    if (isOk(reply)) hasBehalfAuth.value = Number(reply.context) === 1
    return isOk(reply)
  })
  // The user may be known only when the screen has long been shown.
  untilItComes(async () => !labels.department || self.department !== undefined || (!!self.id && (await askProfile())))

  return {
    self,
    applicant,
    hasBehalfAuth,
    put,
    /** Whom a draft names, perhaps by the id alone. What it lacks of the user themself, the profile says. */
    putDrafted(person: Partial<Applicant>): void {
      const { department, dept_id } = self
      const own = sameId(person.id, self.id) && { department: person.department || department, dept_id: person.dept_id || dept_id }
      put({ ...person, name: person.name ?? '', ...own })
    },
    /** Names the user, unless nobody can be named yet. The department may come later. */
    async begin(): Promise<boolean> {
      // A phone app that keeps silent is asked again with the next field.
      const user = await signedInUser()
      if (!user) return false
      Object.assign(self, { id: user.basic_info.i_id, name: user.basic_info.c_name })
      if (!applicant.id) put({ id: self.id, name: self.name })
      if (labels.department) void askProfile()
      return true
    },
    /** The words for a form that lacks something: it is on its way, unless nobody can be named, or not so soon. */
    whyWait: async (): Promise<string> => ((await within(2000, signedInUser())) ? COMING : NOBODY),
  }
}
