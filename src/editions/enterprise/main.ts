import { startEdition } from '@/shell/start-edition'
import { first } from './first-routes'

startEdition({
  first,
  others: () => import('./routes'),
  shown: () => {
    // On the login page and its agreements whoever is stored may have signed out: no lists in that name.
    if (!/^#\/(login|use-xy-test|user-yh-text)/.test(location.hash))
      void import('@/shell/master-data').then(({ keepMasterData }) => keepMasterData())
  },
})
