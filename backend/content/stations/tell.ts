/*
 * Turns stored rows of stations, claims and comments into the records that go out, and wraps
 * answers in their envelope. Scores, visitor numbers and the state of a claim are worked out from
 * the claim and comment rows on each call, so nothing has to be updated when a row is added. The
 * row builders follow ids to stations and services and rely on those being there.
 */
import type { HEvaluateRecord, HPostHouse, HReceivingRecord } from '$ajax/HPostHouse'
import { users, type User } from '../../catalogue/users.ts'
import type { World } from '../../world.ts'
import * as books from './rows.ts'
import { isToday, type Claim, type Comment, type Offering, type Station } from './rows.ts'
import { services, type Service } from './services.ts'

/** Some lists come without a word on success. */
export const list = <Row>(data: Row[]) => ({ data })
/**
 * An empty problem means success: state 1 with the done text. Otherwise the state is 0 and the
 * problem itself is the message.
 */
export const stateOf = (problem: string, done: string) => ({
  data: { state: problem ? 0 : 1, message: problem || done },
})

export const serviceOf = ({ serviceItemsId }: { serviceItemsId: number }): Service =>
  services.find(({ id }) => id === serviceItemsId)!
export const face = ({ name, coverImg }: { name: string; coverImg: string }): { name: string; coverImg: string } => ({
  name,
  coverImg,
})
/**
 * Query ids arrive as text, hence Number. A missing id becomes NaN, which equals nothing, so the
 * filter then lets no row through.
 */
export const ofItem =
  (id: string | undefined) =>
  (each: { serviceItemsId: number }): boolean =>
    each.serviceItemsId === Number(id)
export const stationOf = ({ find }: World, { postHouseId }: { postHouseId: number }) =>
  find(books.stations, postHouseId)!

/* ── stock, visitors and scores are counted ── */

export const mean = (of: Comment[]) =>
  of.length ? (of.reduce((sum, { score }) => sum + score, 0) / of.length).toFixed(2) : null
export const claimsOf = ({ rows }: World, { id }: Offering) =>
  rows(books.claims).filter(({ offeringId }) => offeringId === id)

/** A station as lists show it. */
export function stationRow(
  { rows }: World,
  { closed: _closed, operatorId: _operator, ...station }: Station,
): HPostHouse {
  // Claims that were never used do not count as visits.
  const visits = rows(books.claims).filter(({ used, postHouseId }) => used && postHouseId === station.id)
  // Visitors are distinct members: three used claims by two members give a reNum of 2. Scores of 4
  // and 5 give "4.50", and no comments give null.
  return {
    ...station,
    score: mean(rows(books.comments).filter(({ postHouseId }) => postHouseId === station.id)),
    reNum: new Set(visits.map(({ userId }) => userId)).size,
  }
}

export function commentRow(world: World, { userId, score: _score, ...comment }: Comment): HEvaluateRecord {
  const member = world.find(users, userId)
  const { name, coverImg } = stationOf(world, comment)
  return {
    ...comment,
    userImg: member?.wxavatarUrl,
    userName: member?.wxnickName || '匿名用户',
    postName: name,
    coverImg,
  }
}

/**
 * A used claim has status 2 whatever its day. An unused one has 0 while isToday holds for it and 1
 * after that.
 */
export function claimRow(world: World, claim: Claim): HReceivingRecord {
  const { id, postHouseId, serviceItemsId, userName, cph, createTime, used } = claim
  const { operatorId, name, coverImg } = stationOf(world, claim)
  return {
    id,
    operatorId,
    status: used ? 2 : isToday(claim) ? 0 : 1,
    isEvaluate: Number(world.rows(books.comments).some(({ claimId }) => claimId === id)),
    postHouseId,
    postHouseName: name,
    serviceItemsId,
    serviceItemsName: serviceOf(claim).name,
    coverImg,
    userName,
    cph,
    createTime,
  }
}

export const claimedToday = (world: World, offering: Offering, user?: User) =>
  claimsOf(world, offering).filter(claim => claim.userId === user?.id && isToday(claim)).length

export const ownClaims = ({ rows }: World, user: User): Claim[] =>
  rows(books.claims).filter(({ userId }) => userId === user.id)
