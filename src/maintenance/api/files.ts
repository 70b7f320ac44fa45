import { fileStore, type FileStore } from '@/components/form/files'
import { memberHeaders, workshop } from '@/store/backends'

/** Where the workshop keeps the pictures of one kind of record. They go up with the member's own token, not the workshop's. */
export const workshopFiles = (folderName: 'workOrder' | 'shopCustomersCar'): FileStore =>
  fileStore(workshop, '/api/FileUpload/UploadImages', { type: 1, folderName }, memberHeaders)
