/** How something stands: blue it runs, green it is done, orange it waits, red it is late or refused, grey it is over. */
export type Tone = 'blue' | 'green' | 'orange' | 'red' | 'grey'

/** One state, one colour, on every page: the first line that knows a state's name says how it stands. */
const tones: readonly (readonly [Tone, RegExp])[] = [
  ['grey', /^[\u4e00-\u9fa5][A-Z][A-Z\d]{5,6}$/], // a plate only says whose it is
  ['green', /^(未到期|未逾期|正常)/],
  ['blue', /^待完工/],
  ['red', /驳|逾期|异常|失败|中断|到期|拒绝|坏账/],
  ['orange', /待|^(未|部分|停运|挂账)/],
  ['grey', /取消|终止|停用|关闭|作废|下架|过期|^不|^已(售|退|处置)/],
  ['blue', /中$|^已(派工|施工|接单|开单|报价|发布|报案|领料)$/],
  ['green', /^(已|己|完|收讫|质检通过)|(完成|已退|已送达)$/],
]

/** What is no state, such as the kind of a contract, is blue. */
export const toneOf = (state: unknown): Tone => tones.find(([, names]) => names.test(String(state)))?.[0] ?? 'blue'
