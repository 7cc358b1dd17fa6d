export { default as LongList } from './LongList.vue'
export { default as noData } from './noData.vue'
export { default as PullScroll } from './PullScroll.vue'
export { type PagedList, pageOf, usePagedList } from './paged-list'
