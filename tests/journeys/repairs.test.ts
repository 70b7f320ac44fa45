/*
 * Follows one part from its price to its comments and on to the shops that are asked about it. The
 * backend's rows tell which shops to tap and, at the end, whether the inquiries went to exactly
 * those.
 */
import { expect } from 'vitest'
import { inquiries } from '../../backend/content/dealer.ts'
import { repairParts } from '../../backend/content/repair/parts.ts'
import { repairShops } from '../../backend/catalogue/repairShops.ts'
import { journey } from '../journey.ts'

journey(
  'a driver looks up what a repair costs, comments on it, and asks two shops about it',
  { user: 1001, at: 'maintain/pages/index/index' },
  async phone => {
    await phone.tap('配件报价')
    await phone.tap('进入报价库')
    await phone.isAt('maintain/pages/partsList/partsList')
    await phone.tap('凌驮汽车')
    await phone.type('请输入配件名称', '前减震')
    await phone.page.keyboard.press('Enter')
    // Tyre and shock absorber both carry the brand's name, so only the typed part name can have
    // removed the tyre.
    await phone.lacks('凌驮轮胎')
    await phone.sees(/凌驮前减震器.*1068.00元/)
    await phone.tap('凌驮前减震器')

    await phone.isAt('maintain/pages/partsDetail/partsDetail')
    // The price has to add up: 868.00 + 200.00 = 1068.00, the sum that the list showed.
    await phone.sees(/868.00元.*200.00元.*1068.00元/)
    await phone.type('发表评论~', '换完不颠了')
    await phone.tap('发布')
    await phone.tap('评论')
    await phone.sees(/条评论.*换完不颠了/)
    await phone.tap('删除')
    await phone.tap('确定')
    await phone.lacks('换完不颠了')

    await phone.tap('附近门店')
    await phone.tap('配件咨询')
    await phone.isAt('maintain/pages/parts_enquiry/enquiry')
    const part = phone.backend.rows(repairParts).find(({ partsName }) => partsName === '凌驮前减震器')!
    const shops = part.maintainerIds.slice(0, 2).map(id => phone.backend.find(repairShops, id)!)
    for (const { name } of shops) await phone.tap(name)
    await phone.shot('asked')
    await phone.slowDown()
    // On the slowed network the second tap can come while the first request is still under way,
    // and it must send nothing more.
    await phone.page.getByText('立即咨询').dblclick()
    await phone.isAt('maintain/pages/partsDetail/partsDetail')
    await phone.sees('咨询已提交')
    const leads = phone.backend.rows(inquiries).filter(({ Explain }) => Explain?.includes(part.partsName))
    // Two shops give two inquiries, not four. Both sides are sorted because the order in which
    // they are stored does not matter.
    expect(leads.map(({ DealTel }) => DealTel).sort()).toEqual(shops.map(({ tel }) => tel).sort())
  },
)
