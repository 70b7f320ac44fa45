/*
 * Answers whom a member follows and who follows them, both read from the `follows` rows, where
 * `userId` is the follower and `toUserId` the one followed. `TouserID` says whose list it is,
 * while `isattention` is about the viewer, who may be a guest and then follows nobody.
 */
import { follows, users, type User } from '../catalogue/users.ts'
import { ok } from '../replies.ts'
import { content, type Call } from '../routes.ts'

/** Whoever looks at a list also sees whom of them they follow themselves. */
const rowFor = ({ rows, user }: Call, member: User) => ({
  toUserId: member.id,
  fansCount: rows(follows).filter(each => each.toUserId === member.id).length,
  isattention: Number(rows(follows).some(each => each.userId === user?.id && each.toUserId === member.id)),
})

export default content(({ get }) => {
  /* the two lists name their members differently */
  get('/api/Circle/GetUserAttention', world => {
    const own = world.rows(follows).filter(each => each.userId === Number(world.query.TouserID))
    // The page is cut before members are looked up, so rows whose member is gone leave it shorter.
    return ok(
      world
        .page(own)
        .map(each => world.find(users, each.toUserId))
        .filter(member => !!member)
        .map(member => ({
          ...rowFor(world, member),
          toUserName: member.wxnickName,
          toUserAvatar: member.wxavatarUrl,
        })),
    )
  })
  get('/api/Circle/getUserFansList', world => {
    const fans = world.rows(follows).filter(each => each.toUserId === Number(world.query.TouserID))
    // Here `toUserId` is the fan, while `toUserName` names the member who was asked about.
    return ok(
      world
        .page(fans)
        .map(each => world.find(users, each.userId))
        .filter(member => !!member)
        .map(member => ({
          ...rowFor(world, member),
          userName: member.wxnickName,
          userAvatar: member.wxavatarUrl,
          toUserName: world.find(users, world.query.TouserID)?.wxnickName, // whose fan it is
        })),
    )
  })
})
