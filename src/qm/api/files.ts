import { fileStore, type FileStore } from '@/components/form/files'
import { fleet } from '@/store/backends'

/**
 * Where the fleet keeps the files of one kind of record: "carinfo", "carInsure", "contractInfo", … Forms hold their stored
 * paths as one text. `type` is 1 but for contract pictures that are exchanged (3) and signatures (2).
 */
export const fleetFiles = (
  folderName: string,
  { type = 1, kind = '1' }: { type?: 1 | 2 | 3; kind?: '1' | '2' } = {},
): FileStore => fileStore(fleet, `/api/AppFileUpload/${kind === '1' ? '' : 'N'}UploadImages`, { type, folderName })
