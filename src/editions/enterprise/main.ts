import { startEdition } from '@/shell/start-edition'
import { first } from './first-routes'

startEdition({
  first,
  others: () => import('./routes'),
  shown: () => {
    // On the login page whoever is stored has signed out: no lists in that name.
    if (!location.hash.startsWith('#/login')) void import('@/shell/master-data').then(({ keepMasterData }) => keepMasterData())
  },
})
