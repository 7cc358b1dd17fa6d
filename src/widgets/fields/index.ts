import { h, type Ref, type VNode } from 'vue'
import type { Amount, Id } from '@/clients/erp/types'
import BesideFields from './BesideFields.vue'
import ChecklistField from './ChecklistField.vue'
import ChoiceField from './ChoiceField.vue'
import type { Choice, ChoiceInputs } from './choice'
import DayField from './DayField.vue'
import DeedRow from './DeedRow.vue'
import DetailLines from './DetailLines.vue'
import FieldNote from './FieldNote.vue'
import MinuteField from './MinuteField.vue'
import PickedField from './PickedField.vue'
import type { Required } from './required'
import SheetField from './SheetField.vue'
import TapField from './TapField.vue'
import TextField from './TextField.vue'
import ToggleField from './ToggleField.vue'

export { type Choice, choicesOf } from './choice'
export { loadChoices } from './dictionary'
export { default as FieldCard } from './FieldCard.vue'
export { useLayer, useOpenField } from './layers'

/** A row of a form: anything that draws itself, or nothing while it doesn't belong there. */
export type Field = () => VNode | undefined | false

const bound = <T>(value: Ref<T>) => ({ modelValue: value.value, 'onUpdate:modelValue': (entered: T) => void (value.value = entered) })

interface TextOptions {
  required?: Required
  type?: 'text' | 'digit' | 'number'
  /** The number may be below 0. */
  signed?: boolean
  /** Characters at most, counted; 0 for as many as one likes. */
  max?: number
  /** The field was left with another value. */
  onChanged?: () => void
}
/** Words or figures on one line. */
export const line =
  (label: string, value: Ref<Amount | null>, placeholder: string, own: TextOptions = {}): Field =>
  () =>
    h(TextField, { label, placeholder, ...bound(value), ...own })

/** A few sentences, counted: 50 characters unless `max` says otherwise. */
export const area =
  (label: string, value: Ref<string | null>, placeholder: string, own: Omit<TextOptions, 'type'> = {}): Field =>
  () =>
    h(TextField, { label, placeholder, max: 50, ...bound(value as Ref<Amount | null>), ...own, type: 'textarea' })

interface WheelOptions {
  /** Heads the wheel; the label unless given. */
  title?: string
  required?: Required
  /** A turned wheel empties the field until it is confirmed. */
  emptiedByWheel?: boolean
  /** The first and the last moment on offer. */
  min?: Date
  max?: Date
}
/** "2024-03-05" */
export const day =
  (label: string, value: Ref<string | null>, placeholder = '请选择时间', own: WheelOptions & { opensAt?: () => string } = {}): Field =>
  () =>
    h(DayField, { label, placeholder, ...bound(value), ...own })

/** "2024-03-05 08:30"; with `seconds` also to the second, which are sent only, or chosen as well. */
export const minute =
  (
    label: string,
    moment: Ref<string>,
    placeholder = '请选择时间',
    own: WheelOptions & { seconds?: 'sent' | 'shown' | 'chosen'; opensAtValue?: boolean; onChanged?: () => void } = {},
  ): Field =>
  () =>
    h(MinuteField, { label, placeholder, ...bound(moment), ...own })

type ChoiceOptions = Pick<ChoiceInputs, 'title' | 'required' | 'stored'> & { onConfirm?: (id: Id) => void }
/** One entry of a list, on a wheel. */
export const choice =
  (
    label: string,
    id: Ref<Id | null>,
    placeholder: string,
    options: () => readonly Choice[],
    own: ChoiceOptions & { onTurn?: (id: Id) => void; live?: boolean; teleport?: 'body' } = {},
  ): Field =>
  () =>
    h(ChoiceField, { label, placeholder, options: options(), ...bound(id), ...own })

/** One entry of a short list, with a tap on a sheet. */
export const sheet =
  (label: string, id: Ref<Id | null>, placeholder: string, options: () => readonly Choice[], own: ChoiceOptions = {}): Field =>
  () =>
    h(SheetField, { label, placeholder, options: options(), ...bound(id), ...own })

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

/** What the field above has to keep to, or has led to; nothing while there are no words. */
export const note =
  (text: string | (() => string)): Field =>
  () => {
    const words = typeof text === 'string' ? text : text()
    return !!words && h(FieldNote, { text: words })
  }

/** What is chosen elsewhere. */
export const tapped =
  (label: string, text: () => string, placeholder: string, onTap: () => void, required: Required = true): Field =>
  () =>
    h(TapField, { label, text: text(), placeholder, required, onTap })

/** What is chosen from a search, a tree or a calendar, drawn while it is open. With a `title` it gets a layer with a title bar. */
export const picked =
  (
    label: string,
    text: () => string,
    placeholder: string,
    picker: (close: () => void) => VNode,
    own: { title?: string; required?: Required } = {},
  ): Field =>
  () =>
    h(PickedField, { label, text: text(), placeholder, picker, ...own })

export const toggle =
  (label: string, on: Ref<boolean>): Field =>
  () =>
    h(ToggleField, { label, ...bound(on) })

/** Short fields on one line, such as longitude and latitude. */
export const beside =
  (...fields: readonly Field[]): Field =>
  () =>
    h(BesideFields, { fields })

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
