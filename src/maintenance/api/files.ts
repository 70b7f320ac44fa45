import { fileStore, type FileStore } from '@/components/form/files'
import { calls, get, post } from '@/runtime'
import { memberHeaders, workshop } from '@/store/backends'

/** Where the workshop keeps the pictures of one kind of record. They go up with the member's own token, not the workshop's. */
export const workshopFiles = (folderName: 'workOrder' | 'shopCustomersCar'): FileStore =>
  fileStore(workshop, '/api/FileUpload/UploadImages', { type: 1, folderName }, memberHeaders)

export const files = calls(workshop, {
  apiFileUploadImageByPost: post('/api/FileUpload/Image'),
  apiFileUploadUeditorUploadByGet: get('/api/FileUpload/UeditorUpload'),
  apiFileUploadUploadByGet: get('/api/FileUpload/upload'),
  apiFileUploadUploadImagesByPost: post('/api/FileUpload/UploadImages', { inAddress: true }),
  apiFileUploadUploadImages2ByPost: post('/api/FileUpload/UploadImages2', { inAddress: true }),
})
