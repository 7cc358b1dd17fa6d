import { keepMasterData } from '@/shell/master-data'
import { startEdition } from '@/shell/start-edition'
import { first } from './first-routes'

startEdition({
  first,
  others: () => import('./routes'),
  mounted: () => void keepMasterData(),
})
