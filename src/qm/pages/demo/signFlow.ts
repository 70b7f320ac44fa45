/** An empty signing flow for one document: a template of all that the service takes. */
export const signFlow = (fileId: string) => ({
  docs: [{ fileId }],
  signFlowConfig: {
    signFlowTitle: '',
    signFlowExpireTime: 0,
    autoFinish: true,
    autoStart: true,
    notifyUrl: '',
    redirectConfig: { redirectUrl: '' },
    signConfig: { availableSignClientTypes: '', showBatchDropSealButton: true },
    noticeConfig: { noticeTypes: '' },
  },
  signFlowInitiator: { orgInitiator: { orgId: '', transactor: { psnId: '' } } },
  signers: [
    {
      signConfig: { forcedReadingTime: 0, signOrder: 0 },
      signerType: 0,
      orgSignerInfo: { orgName: '', orgId: '' },
      psnSignerInfo: {
        psnAccount: '',
        psnId: '',
        psnInfo: { psnName: '', psnIDCardNum: '', psnIDCardType: '', bankCardNum: '', psnMobile: '' },
      },
      signFields: [
        {
          fileId: '',
          customBizNum: '',
          normalSignFieldConfig: {
            freeMode: true,
            autoSign: true,
            signFieldStyle: 0,
            assignedSealId: '',
            signFieldPosition: { acrossPageMode: '', positionPage: '', positionX: 0, positionY: 0 },
          },
        },
      ],
    },
  ],
})
