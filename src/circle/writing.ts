import type { CircleTopic } from '$ajax/circle'
import type { Paging } from '@/components/list/usePaging'
import { navigateTo, onGlobal } from '@/runtime'
import { pageOnLoad } from '@/store/gate'
import { fromJson } from '@/utils/json'

/** Told to the whole app when a post has gone out, so that lists which may hold it load anew. */
export const PUBLISHED = 'dynamicPublished'

/** A list that takes up what the user has just written. They find their place in it. */
export const showPublished = (list: Pick<Paging<unknown>, 'update'>): void => onGlobal(PUBLISHED, () => list.update())

export type ChosenTopic = Pick<CircleTopic, 'topicId' | 'topicName'>

export async function writeUnder(topic: CircleTopic): Promise<void> {
  await pageOnLoad()
  await navigateTo('circle/pages/dyna_create/dyna_create', { htData: JSON.stringify(topic) })
}

/** The topic that came with a route as JSON text; nothing if a link from outside brought something else. */
export function topicIn(text?: string): ChosenTopic | undefined {
  const { topicId, topicName } = (fromJson(text) ?? {}) as Partial<CircleTopic>
  return Number(topicId) && topicName ? { topicId: Number(topicId), topicName: String(topicName) } : undefined
}
