import { upload } from '../files.ts'
import { status } from '../replies.ts'
import { workshop } from '../routes.ts'

/** Photos of orders and cars. They come with the member's own token, and their paths have no "/" in front. */
export default workshop(({ signedIn }) => {
  signedIn.post<FormData>('/api/FileUpload/UploadImages', async call =>
    status.ok([{ filePath: (await upload(call)).slice(1) }]),
  )
})
