/*
 * Answers the signing steps from the backend's own data: a file path is stored under a generated
 * fileId, by which GetDetail finds it again.
 */
import { status } from '../../replies.ts'
import { collection } from '../../world.ts'
import { desk } from './desk.ts'

const signedFiles = collection<{ id: number; fileId: string; filePath: string }>('id')

/** Electronic signatures: whoever is staff has proved who they are, all others still have to. */
export default desk(({ get, post }) => {
  post<{ filePath: string }>('/api/ESignature/GetPutFileId', ({ body, add }) => {
    if (!body.filePath) return status.refuse('请先上传文件')
    const { filePath } = body
    // The fileId is built from the row's id, so row 7 gives 'file-7'.
    return status.ok(add(signedFiles, id => ({ id, fileId: `file-${id}`, filePath })).fileId)
  })

  // Without a psnAccount the question is about the caller. The data is JSON text inside the reply,
  // so the client has to parse it a second time.
  get('/api/ESignature/GetPersonAuthentication', ({ query, me }) =>
    query.psnAccount && query.psnAccount !== me.phone
      ? status.refuse('请完成实名认证')
      : status.ok(JSON.stringify({ psnId: `person-${me.id}`, realnameStatus: 1 })),
  )
  get('/api/ESignature/SynchronizePsnInfo', () => status.ok(1))
  post<{ fileId: string }>('/api/ESignature/GetDetail', ({ body, rows }) => {
    const found = rows(signedFiles).find(({ fileId }) => fileId === body.fileId)
    return found ? status.ok(found) : status.refuse('文件不存在')
  })
})
