import { fileStore, type FileStore } from '@/components/form/files'
import { leaseForCustomers } from '@/store/backends'

/** Where the lease store keeps the pictures of one kind of record. They go up with the member's own token. */
export const leaseFiles = (folderName: 'register' | 'StoreInfo' | 'AppStoreVehicle'): FileStore =>
  fileStore(leaseForCustomers, '/api/AppFileUpload/AppUploadImages', { type: 1, folderName })
