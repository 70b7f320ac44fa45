/*
 * Loads one promotion with its photos, derives from it what is shared, and opens the shop behind
 * it. The shared data is computed, so its title and picture fill in once the record has come.
 */
import { computed } from 'vue'
import { operatorActivities } from '$ajax/operatorActivities'
import { mediaAddress } from '@/components/address'
import { openStore } from '@/components/dealers/dealer'
import { useRecord } from '@/components/record/useRecord'
import { openWorkshop } from '@/home/components/promotion'
import { settings } from '@/settings'

/** A promotion as its two pages show it, and what is told of it in WeChat. */
export function usePromotion(id: string) {
  const promotion = useRecord(async () => {
    const { data } = await operatorActivities.getOperatorActivitiesDetial({ activitieId: id })
    // Without activitieinfo that empty value is returned as it is, so photos are never attached to
    // nothing; a missing aPhoto becomes an empty list.
    return data?.activitieinfo && { ...data.activitieinfo, photos: (data.aPhoto ?? []).map(photo => photo.photoUrl) }
  })
  const shareinfo = computed(() => ({
    title: promotion.value?.activityTitle,
    imageUrl: mediaAddress(promotion.value?.photos[0]),
    href: `${settings.mobileSiteUrl}/operator/${id}/0/Shopslist`,
  }))
  return { promotion, shareinfo }
}

export const openShop = (isDealer: boolean, id: number): Promise<void> => (isDealer ? openStore(id) : openWorkshop(id))
