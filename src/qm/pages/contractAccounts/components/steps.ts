import type { SettlementRecord } from '../../../api/settlements'

interface SettlementStep {
  label: string
  /** below this folder */
  page: string
  /** when it was done */
  time: keyof SettlementRecord
  /** the rights of `APPContractAccounts` to fill it in, and to read it once it is done */
  fill: string
  view: string
}

/** The steps of a settlement in their order. */
export const steps: SettlementStep[] = [
  { label: '验车', page: 'chkCar/chkCar', time: 'chkcarTime', fill: 'ChkCar', view: 'GetChkCarInfo' },
  {
    label: '事故',
    page: 'carAccident/carAccident',
    time: 'accidentTime',
    fill: 'AddCarAccident',
    view: 'GetCarAccident',
  },
  {
    label: '违章',
    page: 'carViolation/carViolation',
    time: 'violationTime',
    fill: 'AddCarViolation',
    view: 'GetCarViolation',
  },
  {
    label: '财务',
    page: 'contractFinance/contractFinance',
    time: 'finaceTime',
    fill: 'AddContractFinance',
    view: 'GetCarFinance',
  },
  {
    label: '尾款',
    page: 'carTailmoney/carTailmoney',
    time: 'finishTime',
    fill: 'AddCarTailmoney',
    view: 'GetTailmoneyInfo',
  },
]
