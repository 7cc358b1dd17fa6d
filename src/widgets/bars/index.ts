// Where the screen itself says what the arrow does (`PlainNavHead`, `Vheaders` and bars of one screen), `TitleBar.vue` is all it takes.
export { default as DetailNavHead } from './DetailNavHead.vue'
export { default as DocumentNavHead } from './DocumentNavHead.vue'
export { default as departmentHeader } from './departmentHeader.vue'
export { default as FormNavHead } from './FormNavHead.vue'
export { default as headerBack } from './headerBack.vue'
