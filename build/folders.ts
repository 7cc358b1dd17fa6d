import { fileURLToPath } from 'node:url'

/** A file or folder of the project, by its path from the top. */
export const path = (name: string): string => fileURLToPath(new URL(`../${name}`, import.meta.url))

/** Each edition and where its page stands, in the build as in development. */
export const home = { enterprise: '', manager: 'Manager-H5/', dispatch: 'Driver-H5/' }
export const editions = Object.keys(home) as (keyof typeof home)[]

/** The phone page is no part of what is shipped, so it is built beside `dist`. */
export const builtPhone = path('node_modules/.phone/')
