import { upload } from '../files.ts'
import { status } from '../replies.ts'
import { fleet } from '../routes.ts'

/** Files of all records, for staff and drivers alike. */
export default fleet(({ signedIn }) => {
  for (const call of ['UploadImages', 'NUploadImages'])
    signedIn.post<FormData>(`/api/AppFileUpload/${call}`, async world => status.ok([{ filePath: await upload(world) }]))
})
