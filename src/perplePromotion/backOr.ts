import { navigateBack, reLaunch, routeBelow } from '@/runtime'

/** Back to the page below; whoever came by a link has none, and goes on here. */
export const backOr = (route: string): Promise<void> => (routeBelow() ? navigateBack() : reLaunch(route))
