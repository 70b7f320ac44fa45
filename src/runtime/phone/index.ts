import { setCarrier } from '../transport'
import { carrier } from './carrier'
import { openVault } from './vault'

/** Makes a package out of the web app, before it starts: calls and sessions go the phone's own ways. */
export async function boardPhone(): Promise<void> {
  setCarrier(carrier)
  await openVault()
}
