import { upload } from '../files.ts'
import { status } from '../replies.ts'
import { fleet } from '../routes.ts'

/** Files of all records, for staff and drivers alike. */
export default fleet(({ signedIn }) => {
  for (const call of ['AppFileUpload/UploadImages', 'AppFileUpload/NUploadImages', 'FileUpload/UnUploadImages'])
    signedIn.post<FormData>(`/api/${call}`, async world => status.ok([{ filePath: await upload(world) }]))
})
