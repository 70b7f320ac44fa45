/*
 * Picks the photos of a car model by its id and kind, and serves a page on which the car can be
 * turned by swiping. Both build their paths with the same picture helper, but the page takes four
 * fixed views and does not ask which photos the model has.
 */
import { models, type Model } from '../catalogue/cars.ts'
import type { View } from '../pictures/cars.ts'
import { picture } from '../pictures/paths.ts'
import { content } from '../routes.ts'

/** the categories of the photo pages */
const views: [View, number][] = [
  ['side', 1],
  ['right', 1],
  ['front', 1],
  ['rear', 1],
  ['cabin', 2],
  ['side', 8],
  ['chassis', 3],
  ['cargo', 4],
  ['cargo', 5],
  ['charging', 7],
  ['right', 6],
]

/** Some models were never photographed, and only a few can be walked around. */
export function photosOf({ carID, seriesID, kind }: Model): { path: string; photoTypeID: number }[] {
  // Ids such as 1, 31 and 61 get an empty list. Car 30, if no van, gets ten of the eleven entries:
  // 30 % 20 is 10 and 30 % 3 is 0, so types 8 and 6 stay and type 5 drops out.
  if (carID % 30 === 1) return []
  const isVan = kind.includes('van')
  return views
    .filter(([, type]) => (type === 8 ? carID % 20 === 10 : type === 4 ? !isVan : type === 5 ? isVan : true))
    .filter(([, type]) => type !== 6 || carID % 3 === 0)
    .map(([view, photoTypeID]) => ({ path: picture.car(kind, seriesID, view), photoTypeID }))
}

/** A model to be turned with the finger, as the maker's site shows it. */
export default content(({ get }) => {
  get('/main_image/vr.html', ({ find, query }) => {
    const model = find(models, query.vehicleid)
    // The script steps modulo 4, so this list has to keep four views. An unknown id leaves a page
    // without images.
    const sides = (['side', 'front', 'right', 'rear'] as const).map(view =>
      model ? `<img src="${picture.car(model.kind, model.seriesID, view)}">` : '',
    )
    return new Response(
      `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>VR看车</title>
<style>body{margin:0;height:100vh;display:grid;place-items:center;background:#dfe8ef;touch-action:none;user-select:none;font:14px system-ui}
img{grid-area:1/1;width:100vw;opacity:0;transition:opacity .15s;pointer-events:none}.on{opacity:1}p{grid-area:1/1;align-self:end;margin:0 0 12vh;color:#5b6873}</style>
${sides.join('')}<p>左右拖动，环绕看车</p>
<script>const all=[...document.images];let at=0,from=0;const show=n=>all.forEach((img,i)=>img.className=i===n?'on':'');show(0)
onpointerdown=e=>from=e.x;onpointermove=e=>{if(e.buttons&&Math.abs(e.x-from)>60){at=(at+(e.x<from?1:3))%4;from=e.x;show(at)}}</script>`,
      { headers: { 'Content-Type': 'text/html; charset=utf-8' } },
    )
  })
})
