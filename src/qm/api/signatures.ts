import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** These replies are for the caller to judge; only a lost session or a missing right is told. */
const accept = ({ status }: StatusReply) => status !== 403

export const signatures = calls(fleet, {
  /** registers an uploaded document and answers the id that signing knows it by */
  ESignaturePutFileId: post<{ filePath: string; fileName: string; convertToPDF: boolean }, StatusReply<string>>(
    '/api/ESignature/GetPutFileId',
    { accept },
  ),
  /** `data` is a JSON text */
  ESignatureGetPersonAuthentication: get<object, StatusReply<string>>('/api/ESignature/GetPersonAuthentication', {
    accept,
  }),
  ESignatureSynchronizePsnInfo: get<{ psnAccount: string }, StatusReply>('/api/ESignature/SynchronizePsnInfo', {
    accept,
  }),
})
