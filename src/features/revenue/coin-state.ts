import type { CoinBoxRecord } from '@/clients/erp/revenue'

/** Red: nobody has looked at the takings yet. */
export const stateTone = ({ state }: Partial<CoinBoxRecord>): string => (Number(state) === 1 ? 'is-red' : 'is-blue')
