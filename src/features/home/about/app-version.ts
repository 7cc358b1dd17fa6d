import { type Ref, ref } from 'vue'
import { askHost } from '@/clients/host'

/** The phone app's own version, once it has answered. */
export function useAppVersion(): Ref<string> {
  const version = ref('1.0.7')
  void askHost('app_version', 'app_version').then((text) => (version.value = text || version.value))
  return version
}
