/*
 * Drives the backend through its fetch method, without opening a port, and checks uploads,
 * catalogue pictures, account binding and approval. Most tests share one backend, so what one of
 * them uploads or signs in stays there for the next. The last test makes its own, because it needs
 * approvals held back.
 */
import { expect, test } from 'vitest'
import { brands } from './catalogue/brands.ts'
import { models, series } from './catalogue/cars.ts'
import { dealers } from './catalogue/dealers.ts'
import { articles } from './catalogue/news.ts'
import { users } from './catalogue/users.ts'
import { answered, createBackend } from './index.ts'

const backend = createBackend({ print: () => {} })
/**
 * The host is there because Request needs an absolute URL; `path` has to start with a slash.
 */
const ask = (path: string, init: RequestInit = {}) => backend.fetch(new Request(`http://localhost${path}`, init))

/**
 * Gives back the inner `data` of the answer: an object with `videoUrl` and `coverImg` for the
 * video, a plain path for the HTML file.
 */
const upload = async (file: File) => {
  const body = new FormData()
  body.append('file', file)
  return (await (await ask('/api/UpLoad/UploadFile', { method: 'POST', body })).json()).data.data
}

test('an upload comes back byte for byte, in parts when asked', async () => {
  // The pattern repeats every 251 bytes, which lines up with no power of two, so swapped or
  // repeated blocks would show.
  const bytes = Uint8Array.from({ length: 3000 }, (_, index) => index % 251)
  const { videoUrl, coverImg } = await upload(new File([bytes], 'truck.mp4', { type: 'video/mp4' }))
  expect(new Uint8Array(await (await ask(videoUrl)).arrayBuffer())).toEqual(bytes)
  expect((await ask(coverImg)).status).toBe(200)

  // An open range runs to the end. The last index counts as part of it, so 2990-2999 is ten bytes.
  const part = await ask(videoUrl, { headers: { Range: 'bytes=2990-' } })
  expect([part.status, part.headers.get('Content-Range')]).toEqual([206, 'bytes 2990-2999/3000'])
  expect(new Uint8Array(await part.arrayBuffer())).toEqual(bytes.slice(2990))
})

test('an uploaded page is never served as a page', async () => {
  // Name and type both claim HTML. Served as such, the script would run in the backend's own
  // origin.
  const path = await upload(new File(['<script>alert(1)</script>'], 'me.html', { type: 'text/html' }))
  expect((await ask(path)).headers.get('Content-Type')).toBe('application/octet-stream')
})

test('every picture that the catalogue names is there', async () => {
  const { rows } = backend
  // The pattern takes each path up to the closing quote of its `src`. A dealer's profile has a
  // picture, hence the `!`; a video's content is empty, hence the `?? []`.
  const paths = [
    ...rows(brands).map(brand => brand.brandPhoto),
    ...rows(series).map(each => each.picPath),
    ...rows(models).map(model => model.carPhoto),
    ...rows(dealers).flatMap(dealer => [dealer.dealerLogo, ...dealer.profile.match(/\/uploads[^"]+/g)!]),
    ...rows(articles).flatMap(article => [article.picUrl, ...(article.content.match(/\/uploads[^"]+/g) ?? [])]),
    ...rows(users).map(user => user.wxavatarUrl),
  ].filter(Boolean)
  const missing = []
  // The set asks for a shared picture once, and collecting the failures lists them all in one run.
  for (const path of new Set(paths)) if ((await ask(path)).status !== 200) missing.push(path)
  expect(missing).toEqual([])
})

test('a member enters only the business accounts that are bound to them', async () => {
  const enter = async (userId: number, path: string, body: object) => {
    const headers = { Authorization: `Bearer ${backend.signIn(userId).access_token}` }
    return (await ask(path, { method: 'POST', headers, body: JSON.stringify(body) })).json()
  }
  // The same body is sent for both members, so the different answers can only come from who is
  // signed in. The refusal is read from the `status` in the JSON, not from the HTTP status.
  const fleet = { id: 1, accountBinding: 'linxf' }
  expect(await enter(1002, '/fleet/api/AppAuth/AccessToken', fleet)).toMatchObject({ status: 200, data: { id: 1 } })
  expect(await enter(1001, '/fleet/api/AppAuth/AccessToken', fleet)).toMatchObject({ status: 500, data: null })

  // The token that the workshop hands out must open the workshop's calls and none of the fleet's,
  // here tried on the same call in both.
  const { data } = await enter(1004, '/workshop/api/Auth/AccessToken2', { id: 1, accountBinding: 'zhouji' })
  const withWorkshopToken = { headers: { Authorization: `Bearer ${data.token}` } }
  expect(await (await ask('/workshop/api/AppJobrelation/GetButton', withWorkshopToken)).json()).toMatchObject({
    status: 200,
  })
  expect(await (await ask('/fleet/api/AppJobrelation/GetButton', withWorkshopToken)).json()).toMatchObject({
    status: 401,
  })
})

test('a member who is neither staff nor driver reaches none of the fleet’s calls but these', async () => {
  /** words for everybody; signing in, binding and registering; uploads; a contract's own driver, who is asked for inside */
  const open =
    /AppCommon.QueryCategoryDetailList|AppAuth|AppJobrelation.GetButton|AppCompany.Register|FileUpload|GetContractSignInfo/
  const headers = { Authorization: `Bearer ${backend.signIn(1005).access_token}` }
  const reached = []
  // Entries read "METHOD /path". The list comes from the backend itself, so a newly added fleet
  // call is tested without being named here.
  for (const call of answered().filter(each => each.includes(' /fleet/api/') && !open.test(each))) {
    const [method, path] = call.split(' ') as [string, string]
    const { status } = await (await ask(path, { method, headers })).json()
    if (status !== 403) reached.push(call)
  }
  expect(reached).toEqual([])
})

test('what staff must approve waits when it is held back', () => {
  const { whenApproved, approve } = createBackend({ holdBack: true })
  const seen: string[] = []
  whenApproved(() => seen.push('post'))
  expect(seen).toEqual([])
  // The second approval must not run the callback again: `seen` keeps one entry.
  approve()
  approve()
  expect(seen).toEqual(['post'])
})
