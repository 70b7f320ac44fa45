/** What a car is called. New ones have no plate yet. */
export const plate = (carNumber: string | null | undefined): string => carNumber || '未上牌'
