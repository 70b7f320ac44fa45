/** Where the partner takes drivers on, by the codes of the administrative divisions. */
const told = `天津市 120100 北京市 110100 厦门市 350200 南通市 320600 宁波市 330200 泉州市 350500 江门市 440700 南宁市 450100
  郑州市 410100 中山市 442000 西安市 610100 珠海市 440400 济南市 370100 武汉市 420100 苏州市 320500 杭州市 330100
  上海市 310100 无锡市 320200 台州市 331000 太原市 140100 嘉兴市 330400 成都市 510100 福州市 350100 昆明市 530100
  常州市 320400 温州市 330300 深圳市 440300 青岛市 370200 株洲市 430200 湖州市 330500 佛山市 440600 南京市 320100
  贵阳市 520100 广州市 440100 芜湖市 340200 湘潭市 430300 合肥市 340100 泰州市 321200 镇江市 321100 南昌市 360100
  长沙市 430100 惠州市 441300 东莞市 441900 重庆市 500100`

/**
 * Reads name and code pairs from the text above: 天津市 120100 becomes { text: '天津市', value: 120100
 * }. Line breaks between pairs don't matter, and the list keeps the order of the text. A name must
 * hold no blank, or only its last part is kept, and exactly one space must part it from its code,
 * or the pair drops out without an error.
 */
export const cities = [...told.matchAll(/(\S+) (\d+)/g)].map(([, text = '', code]) => ({ text, value: Number(code) }))

/** How the partner numbers what a driver brings along. */
export const vehicles = [
  { value: -1, text: '无自带车' },
  { value: 1, text: '小型车（面包）' },
  { value: 2, text: '中型车（金杯）' },
  { value: 3, text: '大型车（依维柯）' },
  { value: 4, text: '三轮车' },
  { value: 5, text: '4.2米厢货' },
  { value: 6, text: '6.8米厢货' },
  { value: 7, text: '7.6米厢货' },
  { value: 8, text: '9.6米厢货' },
  { value: 9, text: '3.3米厢货' },
  { value: 10, text: '12.5米厢货' },
  { value: 11, text: '13.5米厢货' },
  { value: 12, text: '14.5米厢货' },
  { value: 13, text: '16米厢货' },
  { value: 14, text: '17.5米厢货' },
  { value: 15, text: '8.6米厢货' },
  { value: 16, text: '15米厢货' },
]
