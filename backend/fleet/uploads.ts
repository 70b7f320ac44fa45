import { store } from '../files.ts'
import { status } from '../replies.ts'
import { fleet } from '../routes.ts'

/** Files of all records, for staff and drivers alike. */
export default fleet(({ signedIn }) => {
  for (const call of ['UploadImages', 'NUploadImages']) {
    signedIn.post<FormData>(`/api/AppFileUpload/${call}`, async world => {
      const file = world.body instanceof FormData && world.body.get('file')
      if (!(file instanceof File)) return status.refuse('请选择要上传的文件')
      if (!world.query.folderName) return status.refuse('缺少文件夹')
      return status.ok([{ filePath: await store(world, file) }])
    })
  }
})
