import { ok } from '../../replies.ts'
import { content } from '../../routes.ts'
import { walletOf } from './ledger.ts'

export default content(({ signedIn }) => {
  signedIn.get('/api/PromoteCenter/GetUserWalletInfo', world => ok(walletOf(world, world.user.id)))
})
