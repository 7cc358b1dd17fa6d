const files = import.meta.glob<string>('./icons/*.svg', { query: '?raw', import: 'default', eager: true })

export const drawingOf = (name: string): string => files[`./icons/${name}.svg`] ?? ''
