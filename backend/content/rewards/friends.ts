/*
 * Serves what a member needs to invite friends: the record of earlier invitations, the posters,
 * and the codes and pictures shown with them. A poster's reply holds only paths; its code is drawn
 * when `invitation.png` is asked for with the number from `qcode`.
 */
import { byThemselves } from '../asker.ts'
import type { InvitationRecord, PromotionPoster } from '$ajax/promoteCenter'
import { desensitization } from '../../../src/utils/text.ts'
import { users } from '../../catalogue/users.ts'
import { sendCode } from '../../pictures/code.ts'
import { sendDrawing } from '../../pictures/svg.ts'
import { code, ok } from '../../replies.ts'
import { content } from '../../routes.ts'
import { invitePictures } from './friendsPictures.ts'
import { invitations } from './rows.ts'

/** scene and name of each; the picture's code leads to the member's own invitation */
const posters = [
  ['charge', '找桩充电，先领5元'],
  ['expo', '看车展，选新能源'],
  ['road', '跑城配，上Zorvane'],
  ['night', '夜里跑车，一路有伴'],
] as const

export default content(({ get, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn, { named: true })
  signedIn.get('/api/app/User/GetUserTaskList', ({ rows, find, user }) =>
    code.ok(
      rows(invitations)
        .filter(({ userId }) => userId === user.id)
        .map(({ id, toUserId, creaTeTime, money }): InvitationRecord => {
          // `||` lets an empty nickname fall back to the masked phone number too, which `??`
          // wouldn't.
          const friend = find(users, toUserId)
          return {
            id,
            toUserName: friend?.wxnickName || desensitization.phoneHide(friend?.tel ?? ''),
            creaTeTime,
            money,
          }
        }),
    ),
  )

  signedIn.get('/api/PromoteCenter/GetPosterInfo', ({ query, user }) => {
    // Pages count from 1. A missing or too high page finds nothing, and the reply is still a
    // success, with null for the poster.
    const [scene, posterName] = posters[Number(query.page) - 1] ?? []
    // The member's id travels as id + 5000, so 1001 becomes code=6001. Whatever reads the code
    // must take the 5000 off again.
    const poster: PromotionPoster | null = scene
      ? {
          posterImg: `/main_image/circle/${scene}~poster.jpg`,
          qcode: `/main_image/perplePromotion/invitation.png?code=${user.id + 5000}`,
          posterName,
        }
      : null
    return ok(poster)
  })

  /* Whoever scans them comes to this very app. */
  const app = (request: Request) => new URL('/', request.url).href
  // The address comes from the request itself, so the codes lead back to whichever host served
  // them.
  get('/main_image/perplePromotion/download.png', ({ request }) => sendCode(app(request)))
  get('/main_image/perplePromotion/invitation.png', ({ request, query }) =>
    sendCode(`${app(request)}?code=${Number(query.code)}`),
  )
  for (const [name, drawing] of Object.entries(invitePictures))
    get(`/main_image/perplePromotion/${name}.png`, () => sendDrawing(drawing))
})
