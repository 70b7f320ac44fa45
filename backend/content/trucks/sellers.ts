/*
 * Holds the sellers of used trucks, each tied to one member, and shapes them for the outside. The
 * collection starts with twelve sample sellers built from fixed user ids, in different states of
 * certification. Other modules find the seller of a signed-in member through sellerOf, then show
 * the seller as an account to the member or as a card to buyers. Neither shape carries the
 * identity card number.
 */
import type { SellerAccount, SellerCard } from '$ajax/sellers'
import { cities } from '../../catalogue/cities.ts'
import { users } from '../../catalogue/users.ts'
import { picture } from '../../pictures/paths.ts'
import { random } from '../../random.ts'
import { DAY, daysAgo } from '../../time.ts'
import { collection, type World } from '../../world.ts'

/** A member who sells used trucks. */
export interface Seller {
  sellerId: number
  /**
   * Links to the member, whose avatar is read from the user row each time and not copied here.
   */
  userId: number
  sellerName: string
  sellerTel: string
  idcard: string
  sellerAddr: string
  /** 0 under review */
  audit: number
  joinTime: string
  isAuthentication: boolean
  /* a certified business */
  isBusiness: boolean
  /**
   * The company fields stay empty strings in the sample rows of sellers without a certified
   * business, and the store fields likewise without a store.
   */
  companyName: string
  registrationId: string
  companyAddr: string
  companyCert: string
  /* a certified store */
  isShop: boolean
  shopAddr: string
  shopSize: string
  shopPhotos: { photoUrl: string; accountType: number }[]
}

/** The first has trucks in every state, the second waits for the review. */
export const demoSellers = [1033, 1034]
/**
 * The place in the joined list sets the seller id: user 1033 becomes seller 1, 1034 seller 2 and
 * 1009 seller 3. Changing the order changes who owns which seller id.
 */
const dealers = [1009, 1010, 1014, 1017, 1021, 1023, 1024, 1027, 1032, 1036]

export const sellers = collection<Seller>('sellerId', ({ rows, find }) =>
  [...demoSellers, ...dealers].map((userId, index) => {
    // Each listed id must exist among the users, or building the collection fails.
    const { fullName, tel } = find(users, userId)!
    // Each seller takes the city at the same index, so at least twelve cities are needed.
    const { province, cityName, districts } = rows(cities)[index]!
    const sellerId = index + 1
    const chance = random(`seller${sellerId}`)
    const waits = userId === 1034
    // The two are independent. Indexes 3, 7 and 11 have a store, but 11 leaves a remainder of 2
    // when divided by 3, so the last seller has a store without a company. The one who waits has
    // neither.
    const [isBusiness, isShop] = [!waits && index % 3 !== 2, !waits && index % 4 === 3]
    const companyName = `${cityName.slice(0, 2)}${fullName.slice(-2)}二手商用车有限公司`
    const street = `${chance.pick(['物流大道', '创业路', '迎宾大道'])}${chance.whole(8, 199)}号`
    return {
      sellerId,
      userId,
      sellerName: fullName,
      sellerTel: index === 5 ? '' : tel, // from before it was asked for
      idcard: `44030119${chance.whole(70, 98)}0${chance.whole(1, 9)}1${chance.whole(1000, 9999)}${chance.whole(0, 9)}`,
      sellerAddr: `${province} ${cityName} ${districts[0]} `,
      audit: waits ? 0 : 1,
      joinTime: daysAgo(waits ? 0.2 : chance.whole(160, 900)),
      isAuthentication: !waits,
      isBusiness,
      companyName: isBusiness ? companyName : '',
      registrationId: isBusiness ? `91440300MA5${chance.whole(1_000_000, 9_999_999)}` : '',
      companyAddr: isBusiness ? `${cityName}${districts[0]}${street}` : '',
      companyCert: isBusiness ? picture.paper('营业执照', sellerId) : '',
      isShop,
      shopAddr: isShop ? `${cityName}${districts[0]}${street}` : '',
      shopSize: isShop ? '320' : '',
      shopPhotos: isShop
        ? [9, 10, 11].map(accountType => ({ photoUrl: picture.scene('shop', userId), accountType }))
        : [],
    }
  }),
)

/** The token says who sells, never an id that was sent. */
export const sellerOf = ({ rows }: World, userId: number | undefined): Seller | undefined =>
  rows(sellers).find(seller => seller.userId === userId)

const avatarOf = ({ find }: World, { userId }: Seller) => find(users, userId)?.wxavatarUrl ?? ''

/**
 * For the member's own view: the flags and the audit state, without the phone number.
 */
export const accountOf = (world: World, seller: Seller): Required<SellerAccount> => ({
  sellerId: seller.sellerId,
  sellerName: seller.sellerName,
  wxavatarUrl: avatarOf(world, seller),
  audit: seller.audit,
  isAuthentication: seller.isAuthentication,
  isBusiness: seller.isBusiness,
  isShop: seller.isShop,
})

/**
 * The caller counts the trucks, as this module does not know them. joinDate is a number of days
 * rounded up, so a seller who joined 0.2 days ago shows 1. The address is trimmed because the
 * sample ones end with a space.
 */
export const cardOf = (world: World, seller: Seller, carCount: number): Required<SellerCard> => ({
  sellerId: seller.sellerId,
  sellerName: seller.sellerName,
  companyName: seller.companyName,
  wxavatarUrl: avatarOf(world, seller),
  wxavatarUrl2: '',
  joinDate: Math.ceil((Date.now() - Date.parse(seller.joinTime)) / DAY),
  carCount,
  isBusiness: seller.isBusiness,
  isShop: seller.isShop,
  tel: seller.sellerTel,
  shopAddr: seller.shopAddr,
  sellerAddr: seller.sellerAddr.trim(),
})
