export { type ChartOption, default as ChartBox } from './ChartBox.vue'
