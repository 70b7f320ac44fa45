/** Rewards for invitations are known by this text, and are reviewed before they count. */
export const INVITATION = '成功邀请了一位新用户'
