import { startEdition } from '@/shell/start-edition'
import { first } from './first-routes'

startEdition({
  first,
  others: () => import('./routes'),
  mounted: () => void import('@/shell/master-data').then(({ keepMasterData }) => keepMasterData()),
})
