/**
 * What the calculator reckons with besides the price: usual values for commercial vehicles as of 2026. The page names
 * each of them beside its amount. Provinces, insurers and banks differ, so whatever isn't fixed by law can be changed
 * there.
 */

export interface Option {
  name: string
  /** yuan a year */
  amount: number
}
/** Options by the kind of vehicle. */
export interface Category {
  name: string
  options: Option[]
}

const options = (...told: [string, number][]): Option[] => told.map(([name, amount]) => ({ name, amount }))

/** Part of the price that is the purchase tax: the price holds 17 % VAT, and 10 % are due on what is left. */
export const purchaseTax = { vat: 0.17, rate: 0.1 }

/** Vehicle and vessel tax. The law leaves 16 to 120 yuan a ton to the provinces; 96 are common. */
export const usageTax: Category[] = [
  {
    name: '新能源商用车',
    options: options(['纯电动（免征）', 0], ['插电混动、增程（免征）', 0], ['燃料电池（免征）', 0]),
  },
  {
    name: '燃油货车',
    options: options(
      ['整备质量1吨', 96],
      ['整备质量2吨', 192],
      ['整备质量3吨', 288],
      ['整备质量5吨', 480],
      ['整备质量8吨', 768],
      ['整备质量10吨', 960],
    ),
  },
  { name: '燃油客车', options: options(['中型（10至19座）', 480], ['大型（20座及以上）', 510]) },
]

/** Compulsory traffic insurance: the nationwide basic premiums. */
export const trafficInsurance: Category[] = [
  { name: '营业货车', options: options(['2吨以下', 1850], ['2至5吨', 3070], ['5至10吨', 3450], ['10吨以上', 4480]) },
  { name: '非营业货车', options: options(['2吨以下', 1200], ['2至5吨', 1470], ['5至10吨', 1650], ['10吨以上', 2220]) },
  { name: '冷藏、专用车', options: options(['冷藏、保温、清扫等', 2430]) },
  { name: '企业客车', options: options(['6座以下', 1000], ['6至10座', 1130], ['10至20座', 1220], ['20座以上', 1270]) },
]

/** plates, papers and inspection */
export const licence = 500

/** Commercial insurance: what a small truck pays on average. */
export const commerceInsurance = {
  thirdParty: { name: '第三者责任险', basis: '保额200万', amount: 3100 },
  damage: { name: '车辆损失险', basis: '车价的1.6%', rate: 0.016 },
  occupants: { name: '车上人员责任险', basis: '2座，每座5万', amount: 300 },
}

/** New-energy commercial vehicles may be financed up to 75 %. */
export const downPayments = [25, 30, 40, 50, 60]
export const loanYears = [1, 2, 3, 4, 5]
/** per cent a year */
export const interest = 6
