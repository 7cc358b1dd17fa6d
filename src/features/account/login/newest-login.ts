import { newestOnly } from '@/shell/latest'

/** For all login screens of the page. Who goes back and signs in as somebody else may get the first answer last. */
export const tryLogin = newestOnly()
