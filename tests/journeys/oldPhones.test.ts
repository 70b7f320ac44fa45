/*
 * Takes functions away from the browser that old phones lack, then goes from home through a list
 * to a form. The names from newer.json and `added` go into a script that runs before the page's
 * own, so the app has to start without them.
 */
import { expect } from 'vitest'
import newer from '../../scripts/newer.json'
import { journey } from '../journey.ts'

/** Types, script and journeys see a new browser: here it has forgotten what the oldest ones never knew. */
const added = [
  'String.prototype.at',
  'Array.prototype.at',
  'Array.prototype.findLast',
  'Array.prototype.with',
  'Object.hasOwn',
]

journey(
  'a phone whose browser is years old: home, a list of vehicles, a form and its complaint',
  { as: 'fleet' },
  async phone => {
    await phone.page.addInitScript(
      names => {
        for (const name of names) {
          const way = name.split('.')
          const last = way.pop()!
          // Walks from window to the owner: 'String.prototype.at' leads to String.prototype and
          // leaves the name 'at'. A missing step gives undefined, and the name is skipped.
          const owner = way.reduce<object | undefined>((one, part) => one?.[part as keyof object], window)
          if (owner && !Reflect.deleteProperty(owner, last)) Object.defineProperty(owner, last, { value: undefined })
        }
      },
      [...newer, ...added],
    )
    // An init script works only on loads that come after it, so the page must load anew.
    await phone.reload()
    await phone.sees('推荐')
    expect(await phone.page.evaluate(() => typeof structuredClone)).toBe('undefined')
    await phone.open('qm/pages/carinfo/carinfo')
    await phone.tap('新增')
    await phone.tap('提交')
    await phone.sees('不能为空')
  },
)
