import { cities } from '$ajax/cities'
import { openMap } from '@/runtime'

/** Shows an address in the phone's map. */
export async function showPlace(address: string, name = address): Promise<void> {
  const { lat, lng } = (await cities.getgeocoderLatitude({ Address: address }, { loading: true })).data
  openMap({ latitude: lat, longitude: lng, name, address })
}
