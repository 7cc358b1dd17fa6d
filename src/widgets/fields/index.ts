import { h, type Ref, type VNode } from 'vue'
import type { Amount, Id } from '@/clients/erp/types'
import ChecklistField from './ChecklistField.vue'
import ChoiceField from './ChoiceField.vue'
import type { Choice } from './choice'
import DayField from './DayField.vue'
import DeedRow from './DeedRow.vue'
import DetailLines from './DetailLines.vue'
import FieldNote from './FieldNote.vue'
import MinuteField from './MinuteField.vue'
import type { Required } from './required'
import TapField from './TapField.vue'
import TextField from './TextField.vue'

export { type Choice, choicesOf } from './choice'
export { loadDictionary } from './dictionary'
export { default as FieldCard } from './FieldCard.vue'
export { useLayer, useOpenField } from './layers'

/** A row of a form: anything that draws itself, or nothing while it doesn't belong there. */
export type Field = () => VNode | undefined | false

const bound = <T>(value: Ref<T>) => ({ modelValue: value.value, 'onUpdate:modelValue': (entered: T) => void (value.value = entered) })

interface WheelOptions {
  title?: string
  required?: Required
  emptiedByWheel?: boolean
  min?: Date
  max?: Date
}
interface TextOptions {
  required?: Required
  type?: 'text' | 'digit' | 'number'
  max?: number
  onChanged?: () => void
}
/** Words or figures on one line. */
export const line =
  (label: string, value: Ref<Amount | null>, placeholder: string, own: TextOptions = {}): Field =>
  () =>
    h(TextField, { label, placeholder, ...bound(value), ...own })

/** A few sentences, counted. */
export const area =
  (label: string, value: Ref<string | null>, placeholder: string, max = 50): Field =>
  () =>
    h(TextField, { label, placeholder, type: 'textarea', max, ...bound(value as Ref<Amount | null>) })

export const day =
  (label: string, value: Ref<string | null>, placeholder = '请选择时间', own: WheelOptions = {}): Field =>
  () =>
    h(DayField, { label, placeholder, ...bound(value), ...own })

/** A moment, to the minute. */
export const minute =
  (
    label: string,
    moment: Ref<string>,
    onChanged?: () => void,
    own: WheelOptions & { placeholder?: string; seconds?: boolean } = {},
  ): Field =>
  () =>
    h(MinuteField, { label, placeholder: '请选择时间', onChanged, ...bound(moment), ...own })

/** One entry of a list. */
export const choice =
  (
    label: string,
    id: Ref<Id | null>,
    placeholder: string,
    options: () => readonly Choice[],
    own: { title?: string; onTurn?: (id: Id) => void; onConfirm?: (id: Id) => void } = {},
  ): Field =>
  () =>
    h(ChoiceField, { label, placeholder, options: options(), ...bound(id), ...own })

/** Several entries of a list; the form words them itself. */
export const checklist =
  (
    label: string,
    ids: Ref<readonly Id[]>,
    placeholder: string,
    options: () => readonly Choice[],
    text: () => string,
    required: Required = true,
  ): Field =>
  () =>
    h(ChecklistField, { label, placeholder, required, options: options(), text: text(), ...bound(ids) })

/** What the form works out itself. */
export const shown =
  (label: string, text: () => string, placeholder = '', required: Required = 'star'): Field =>
  () =>
    h(TapField, { label, text: text(), placeholder, required, link: false })

/** What the field above has to keep to. */
export const note =
  (text: string): Field =>
  () =>
    h(FieldNote, { text })

/** What is chosen elsewhere. */
export const tapped =
  (label: string, text: () => string, placeholder: string, onTap: () => void, required: Required = true): Field =>
  () =>
    h(TapField, { label, text: text(), placeholder, required, onTap })

/** Lines of the same fields; all but the first can be removed. */
export const detailLines =
  <L extends object>(
    lines: Ref<L[]>,
    title: (place: number) => string,
    fieldsOf: (line: L) => readonly Field[],
    onRemoved?: () => void,
  ): Field =>
  () =>
    h(DetailLines, { title, fieldsOf: fieldsOf as (line: object) => readonly Field[], ...bound(lines as Ref<object[]>), onRemoved })

/** Something to do within the form, "增加明细" for instance. */
export const deed =
  (text: string, onTap: () => void): Field =>
  () =>
    h(DeedRow, { text, onTap })
