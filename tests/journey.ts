import { chromium, type Browser } from 'playwright-core'
import { inject, test } from 'vitest'
import { openPhone, type Phone, type PhoneOptions } from './phone.ts'

type Run = (phone: Phone) => Promise<void>

let browser: Promise<Browser> | undefined

/**
 * A walk through the built app in a real browser:
 *
 *   journey('a driver asks for a price', { user: 1001 }, async phone => {
 *     await phone.tap('选车')
 *     …
 *     await phone.sees('提交成功')
 *   })
 *
 * It also fails when anything goes wrong on the way: see `troubles` in phone.ts.
 */
export function journey(name: string, run: Run): void
export function journey(name: string, options: PhoneOptions, run: Run): void
export function journey(name: string, ...rest: [Run] | [PhoneOptions, Run]): void {
  const run = rest.at(-1) as Run
  const options = rest.length > 1 ? (rest[0] as PhoneOptions) : {}
  test(name, async () => {
    browser ??= chromium.connect(inject('browsers').at(Number(process.env.VITEST_POOL_ID) % inject('browsers').length)!)
    const phone = await openPhone(await browser, inject('app'), { knowsApp: true, ...options })
    try {
      await run(phone)
      const troubles = phone.troubles()
      if (troubles.length) throw new Error(troubles.join('\n'))
    } catch (error) {
      await tell(phone, name, error as Error)
      throw error
    } finally {
      await phone.close()
    }
  })
}

/** Adds to a failure what the user had before them. */
async function tell(phone: Phone, name: string, error: Error) {
  const picture = `failed: ${name}`.replace(/[^\p{L}\p{N}]+/gu, '-')
  await phone.shot(picture).catch(() => {})
  const text = await phone.text().catch(() => 'nothing')
  const also = phone.troubles().filter(trouble => !error.message.includes(trouble))
  error.message += `\n\nOn the screen (.cache/shots/${picture}.png):\n${text.replace(/\n\s*\n/g, '\n')}\n\n${also.join('\n')}`
}
