/*
 * Lists what the signed-in member has kept: series, articles and videos. `keptIds` picks the ids
 * by member and type, and each route looks them up in its own collection and sends a few fields.
 */
import { series } from '../catalogue/cars.ts'
import { articles } from '../catalogue/news.ts'
import { ok } from '../replies.ts'
import { content } from '../routes.ts'
import type { World } from '../world.ts'
import { byThemselves } from './asker.ts'
import { favourites } from './social.ts'

/**
 * What `circleId` refers to depends on `type`: an article for 1, a series for 2, a video for 3.
 * Ids of different types must not be mixed.
 */
const keptIds = ({ rows }: World, userId: number, type: number) =>
  rows(favourites)
    .filter(each => each.userId === userId && each.type === type)
    .map(each => each.circleId)

export default content(verbs => {
  const signedIn = byThemselves(verbs.signedIn, { named: true })
  signedIn.get('/api/Circle/GetCollectionSeriesList', world =>
    ok(keptIds(world, world.user.id, 2).map(id => world.find(series, id))),
  )
  signedIn.get('/api/Circle/GetCollectionNewList', world =>
    ok(
      keptIds(world, world.user.id, 1)
        .map(id => world.find(articles, id)!)
        .map(({ newsId, title, source, createTime, picUrl }) => ({ newsId, title, source, createTime, picUrl })),
    ),
  )
  // Videos lie among the articles too, so `newsId` is only renamed to `videoID` here.
  signedIn.get('/api/Circle/GetCollectionVideoList', world =>
    ok(
      keptIds(world, world.user.id, 3)
        .map(id => world.find(articles, id)!)
        .map(({ newsId: videoID, title, source, createTime, picUrl }) => ({
          videoID,
          title,
          source,
          createTime,
          picUrl,
        })),
    ),
  )
})
