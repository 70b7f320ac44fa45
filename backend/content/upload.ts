/*
 * Takes an uploaded file, stores it and answers with its path, or for a video with the path and a
 * cover picture.
 */
import { store } from '../files.ts'
import { picture } from '../pictures/paths.ts'
import { state } from '../replies.ts'
import { content } from '../routes.ts'

export default content(({ post }) => {
  // Pages send the file under either name, and without a token.
  post<FormData>('/api/UpLoad/UploadFile', async world => {
    // Anything but a form gives false, which is refused below together with text fields and empty
    // files.
    const file = world.body instanceof FormData && (world.body.get('file') ?? world.body.get('image'))
    if (!(file instanceof File && file.size)) return state.refuse('请选择要上传的文件')
    const path = await store(world, file)
    const isVideo = file.type.startsWith('video/')
    return state.ok({
      state: 0,
      data: isVideo ? { videoUrl: path, coverImg: picture.scene('road', path.slice(15, 23)) } : path,
    })
  })
})
