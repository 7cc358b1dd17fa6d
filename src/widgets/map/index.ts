export * from './line-looks'
export * from './line-sources'
export * from './use-map'
