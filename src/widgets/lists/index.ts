export { default as LongList } from './LongList.vue'
export { default as noData } from './noData.vue'
export { default as PullScroll } from './PullScroll.vue'
export { countOf, type PagedList, pageOf, usePagedList } from './paged-list'
