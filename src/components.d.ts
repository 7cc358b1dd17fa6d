import type * as Vant from 'vant'
import type { SvgIcon } from '@/look/SvgIcon'

/** Every Vant control under its template name, as the resolver in build/screens.ts finds it. */
type VantControls = { [K in keyof typeof Vant as K extends Capitalize<K> ? `Van${K}` : never]: (typeof Vant)[K] }

declare module 'vue' {
  interface GlobalComponents extends VantControls {
    SvgIcon: typeof SvgIcon
  }
  interface GlobalDirectives {
    vFocus: typeof import('@/shell/focus')['vFocus']
  }
}
