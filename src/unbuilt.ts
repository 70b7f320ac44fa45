/** Modules that pages already link to and that are still to come. Each leaves this list when its pages are there. */
export const unbuilt = ['perplePromotion/', 'activity/']

export const missingPage = (route: string): string =>
  unbuilt.some(start => route.startsWith(start)) ? '这个模块还在建设中，敬请期待' : '页面不存在'
