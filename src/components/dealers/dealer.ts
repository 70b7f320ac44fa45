import { navigateTo } from '@/runtime'
import type { Amount } from '../car/series'

/** What a row shows of a dealer; each list fills what its backend call tells. Quotes of series and models fit as they are. */
export interface DealerCard {
  dealerId: number | string
  dealerName: string
  address?: string | null
  /** 1 = certified member */
  isCertified?: number | boolean | null
  /** a few words on what kind of dealer it is */
  kind?: string
  /** km, as `getDistance` tells it: 0 when a position is unknown */
  distance?: string | 0
  /** a stored picture */
  dealerLogo?: string | null
  dealerTel?: string | null
  /** what it asks for the vehicle, in 万 */
  shopPrice?: Amount
  maxShopPrice?: Amount
  /** what it rents the vehicle out for, in yuan a month */
  leasePrice?: Amount
  maxLeasePrice?: Amount
}

export const openStore = (dealerId: number | string): Promise<void> =>
  navigateTo('home/dealers/dealersDetails', { id: dealerId })

/** What it asks at least, in 万; undefined when there is no quote. */
export const lowestQuote = ({ shopPrice, maxShopPrice }: DealerCard): Amount =>
  [shopPrice, maxShopPrice].find(amount => Number(amount))
