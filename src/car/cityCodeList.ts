/**
 * Turns an indented text table into provinces with their cities, once, when the module is loaded.
 * An unindented line opens a province, and the indented lines below it are its cities, each with
 * name, code and pinyin parted by single spaces. The lookups and letter groups in cities.ts work
 * on these rows flattened into one list, so the order of the lines is also the order in which
 * cities appear under a letter. Codes are texts for some rows and numbers for others; they have to
 * be compared as texts, as isSameCity does.
 */
export interface CityRow {
  /**
   * The full name with its ending, which the searches rely on. cityNamed looks for a part of it,
   * so "北京" finds 北京市, but "林芝市" finds nothing, because the row says 林芝地区. citiesLike also looks
   * the other way round, for rows whose name lies within a longer text such as an address.
   */
  name: string
  /** a number for the four municipalities, whose codes are the backend's own */
  code: number | string
  /** the name's pinyin, "Shen Zhen Shi" */
  py: string
}

/* The cities that the backend knows restrictions of, by their provinces. Both have codes of their own here: some are those
   of the region tree, others aren't, and 莱芜 is still a city. */
const told = `江苏省 320000
  南京市 320100 Nan Jing Shi
  无锡市 320200 Wu Xi Shi
  常州市 320400 Chang Zhou Shi
  苏州市 320500 Su Zhou Shi
  南通市 320600 Nan Tong Shi
  扬州市 321000 Yang Zhou Shi
  镇江市 321100 Zhen Jiang Shi
  泰州市 321200 Tai Zhou Shi
  徐州市 320300 Xu Zhou Shi
  连云港市 320700 Lian Yun Gang Shi
  淮安市 320800 Huai An Shi
  盐城市 320900 Yan Cheng Shi
  宿迁市 321300 Su Qian Shi
安徽省 340000
  合肥市 340100 He Fei Shi
  芜湖市 340200 Wu Hu Shi
  蚌埠市 340300 Beng Bu Shi
  淮南市 340400 Huai Nan Shi
  淮北市 340600 Huai Bei Shi
  铜陵市 340700 Tong Ling Shi
  安庆市 340800 An Qing Shi
  黄山市 341000 Huang Shan Shi
  滁州市 341100 Chu Zhou Shi
  阜阳市 341200 Fu Yang Shi
  宿州市 341300 Su Zhou Shi
  六安市 341500 Lu An Shi
  亳州市 341600 Bo Zhou Shi
  池州市 341700 Chi Zhou Shi
  宣城市 341800 Xuan Cheng Shi
江西省 360000
  景德镇市 360200 Jing De Zhen Shi
  九江市 360400 Jiu Jiang Shi
  上饶市 361100 Shang Rao Shi
  赣州市 360700 Gan Zhou Shi
  抚州市 361000 Fu Zhou Shi
  萍乡市 360300 Ping Xiang Shi
  吉安市 360800 Ji An Shi
  宜春市 360900 Yi Chun Shi
  南昌市 360100 Nan Chang Shi
  新余市 360500 Xin Yu Shi
河南省 410000
  信阳市 411500 Xin Yang Shi
  周口市 411600 Zhou Kou Shi
  安阳市 410500 An Yang Shi
  濮阳市 410900 Pu Yang Shi
  郑州市 410100 Zheng Zhou Shi
  开封市 410200 Kai Feng Shi
  洛阳市 410300 Luo Yang Shi
  平顶山市 410400 Ping Ding Shan Shi
  鹤壁市 410600 He Bi Shi
  新乡市 410700 Xin Xiang Shi
  焦作市 410800 Jiao Zuo Shi
  许昌市 411000 Xu Chang Shi
  漯河市 411100 Luo He Shi
  三门峡市 411200 San Men Xia Shi
  南阳市 411300 Nan Yang Shi
  商丘市 411400 Shang Qiu Shi
  驻马店市 411700 Zhu Ma Dian Shi
  济源市 419098 Ji Yuan Shi
湖北省 420000
  黄冈市 421100 Huang Gang Shi
  十堰市 420300 Shi Yan Shi
  恩施土家族苗族自治州 422800 En Shi Tu Jia Zu Miao Zu Zi Zhi Zhou
  襄阳市 420600 Xiang Yang Shi
  孝感市 420900 Xiao Gan Shi
  随州市 421300 Sui Zhou Shi
  武汉市 420100 Wu Han Shi
  黄石市 420200 Huang Shi Shi
  宜昌市 420500 Yi Chang Shi
  荆门市 420800 Jing Men Shi
  荆州市 421000 Jing Zhou Shi
  咸宁市 421200 Xian Ning Shi
  仙桃市 429095 Xian Tao Shi
  潜江市 429094 Qian Jiang Shi
  天门市 429093 Tian Men Shi
北京市 110000
  北京市 110099 Bei Jing Shi
天津市 120000
  天津市 120099 Tian Jin Shi
河北省 130000
  保定市 130600 Bao Ding Shi
  张家口市 130700 Zhang Jia Kou Shi
  承德市 130800 Cheng De Shi
  廊坊市 131000 Lang Fang Shi
  石家庄市 130100 Shi Jia Zhuang Shi
  唐山市 130200 Tang Shan Shi
  秦皇岛市 130300 Qin Huang Dao Shi
  邯郸市 130400 Han Dan Shi
  邢台市 130500 Xing Tai Shi
  沧州市 130900 Cang Zhou Shi
  衡水市 131100 Heng Shui Shi
湖南省 430000
  湘西土家族苗族自治州 433100 Xiang Xi Tu Jia Zu Miao Zu Zi Zhi Zhou
  郴州市 431000 Chen Zhou Shi
  邵阳市 430500 Shao Yang Shi
  怀化市 431200 Huai Hua Shi
  岳阳市 430600 Yue Yang Shi
  长沙市 430100 Chang Sha Shi
  株洲市 430200 Zhu Zhou Shi
  湘潭市 430300 Xiang Tan Shi
  衡阳市 430400 Heng Yang Shi
  常德市 430700 Chang De Shi
  张家界市 430800 Zhang Jia Jie Shi
  益阳市 430900 Yi Yang Shi
  娄底市 431300 Lou Di Shi
重庆市 500000
  重庆市 500099 Chong Qing Shi
四川省 510000
  泸州市 510500 Lu Zhou Shi
  遂宁市 510900 Sui Ning Shi
  内江市 511000 Nei Jiang Shi
  南充市 511300 Nan Chong Shi
  广安市 511600 Guang An Shi
  达州市 511700 Da Zhou Shi
  阿坝藏族羌族自治州 513200 A Ba Zang Zu Qiang Zu Zi Zhi Zhou
  甘孜藏族自治州 513300 Gan Zi Zang Zu Zi Zhi Zhou
  成都市 510100 Cheng Du Shi
  德阳市 510600 De Yang Shi
  绵阳市 510700 Mian Yang Shi
  眉山市 511400 Mei Shan Shi
  雅安市 511800 Ya An Shi
  自贡市 510300 Zi Gong Shi
  广元市 510800 Guang Yuan Shi
  乐山市 511100 Le Shan Shi
  宜宾市 511500 Yi Bin Shi
  巴中市 511900 Ba Zhong Shi
贵州省 520000
  遵义市 520300 Zun Yi Shi
  铜仁市 520600 Tong Ren Shi
  黔西南布依族苗族自治州 522300 Qian Xi Nan Bu Yi Zu Miao Zu Zi Zhi Zhou
  黔东南苗族侗族自治州 522600 Qian Dong Nan Miao Zu Dong Zu Zi Zhi Zhou
  黔南布依族苗族自治州 522700 Qian Nan Bu Yi Zu Miao Zu Zi Zhi Zhou
  贵阳市 520100 Gui Yang Shi
  安顺市 520400 An Shun Shi
  毕节市 520500 Bi Jie Shi
陕西省 610000
  安康市 610900 An Kang Shi
  渭南市 610500 Wei Nan Shi
  商洛市 611000 Shang Luo Shi
  榆林市 610800 Yu Lin Shi
  西安市 610100 Xi An Shi
  铜川市 610200 Tong Chuan Shi
  宝鸡市 610300 Bao Ji Shi
  咸阳市 610400 Xian Yang Shi
  延安市 610600 Yan An Shi
  汉中市 610700 Han Zhong Shi
福建省 350000
  福州市 350100 Fu Zhou Shi
  厦门市 350200 Xia Men Shi
  三明市 350400 San Ming Shi
  泉州市 350500 Quan Zhou Shi
  漳州市 350600 Zhang Zhou Shi
  南平市 350700 Nan Ping Shi
  龙岩市 350800 Long Yan Shi
  宁德市 350900 Ning De Shi
内蒙古自治区 150000
  赤峰市 150400 Chi Feng Shi
  乌兰察布市 150900 Wu Lan Cha Bu Shi
  呼伦贝尔市 150700 Hu Lun Bei Er Shi
  兴安盟 152200 Xing An Meng
  通辽市 150500 Tong Liao Shi
  呼和浩特市 150100 Hu He Hao Te Shi
  包头市 150200 Bao Tou Shi
  乌海市 150300 Wu Hai Shi
  鄂尔多斯市 150600 E Er Duo Si Shi
  巴彦淖尔市 150800 Ba Yan Nao Er Shi
甘肃省 620000
  兰州市 620100 Lan Zhou Shi
  嘉峪关市 620200 Jia Yu Guan Shi
  金昌市 620300 Jin Chang Shi
  白银市 620400 Bai Yin Shi
  天水市 620500 Tian Shui Shi
  武威市 620600 Wu Wei Shi
  张掖市 620700 Zhang Ye Shi
  平凉市 620800 Ping Liang Shi
  酒泉市 620900 Jiu Quan Shi
  庆阳市 621000 Qing Yang Shi
  定西市 621100 Ding Xi Shi
  陇南市 621200 Long Nan Shi
  临夏回族自治州 622900 Lin Xia Hui Zu Zi Zhi Zhou
  甘南藏族自治州 623000 Gan Nan Zang Zu Zi Zhi Zhou
青海省 630000
  海西蒙古族藏族自治州 632800 Hai Xi Meng Gu Zu Zang Zu Zi Zhi Zhou
  西宁市 630100 Xi Ning Shi
  玉树藏族自治州 632700 Yu Shu Zang Zu Zi Zhi Zhou
宁夏回族自治区 640000
  吴忠市 640300 Wu Zhong Shi
  固原市 640400 Gu Yuan Shi
  中卫市 640500 Zhong Wei Shi
  银川市 640100 Yin Chuan Shi
  石嘴山市 640200 Shi Zui Shan Shi
新疆维吾尔自治区 650000
  巴音郭楞蒙古自治州 652800 Ba Yin Guo Leng Meng Gu Zi Zhi Zhou
  乌鲁木齐市 650100 Wu Lu Mu Qi Shi
  克拉玛依市 650200 Ke La Ma Yi Shi
  昌吉回族自治州 652300 Chang Ji Hui Zu Zi Zhi Zhou
  博尔塔拉蒙古自治州 652700 Bo Er Ta La Meng Gu Zi Zhi Zhou
  阿克苏地区 652900 A Ke Su Di Qu
  喀什地区 653100 Ka Shi Di Qu
  伊犁哈萨克自治州 654000 Yi Li Ha Sa Ke Zi Zhi Zhou
  塔城地区 654200 Ta Cheng Di Qu
广东省 440000
  韶关市 440200 Shao Guan Shi
  深圳市 440300 Shen Zhen Shi
  珠海市 440400 Zhu Hai Shi
  汕头市 440500 Shan Tou Shi
  惠州市 441300 Hui Zhou Shi
  梅州市 441400 Mei Zhou Shi
  河源市 441600 He Yuan Shi
  清远市 441800 Qing Yuan Shi
  东莞市 441999 Dong Guan Shi
  潮州市 445100 Chao Zhou Shi
  揭阳市 445200 Jie Yang Shi
  佛山市 440600 Fo Shan Shi
  江门市 440700 Jiang Men Shi
  湛江市 440800 Zhan Jiang Shi
  茂名市 440900 Mao Ming Shi
  肇庆市 441200 Zhao Qing Shi
  阳江市 441700 Yang Jiang Shi
  中山市 442099 Zhong Shan Shi
  云浮市 445300 Yun Fu Shi
  广州市 440100 Guang Zhou Shi
广西壮族自治区 450000
  梧州市 450400 Wu Zhou Shi
  北海市 450500 Bei Hai Shi
  玉林市 450900 Yu Lin Shi
  贺州市 451100 He Zhou Shi
  南宁市 450100 Nan Ning Shi
  柳州市 450200 Liu Zhou Shi
  桂林市 450300 Gui Lin Shi
  钦州市 450700 Qin Zhou Shi
  贵港市 450800 Gui Gang Shi
  百色市 451000 Bai Se Shi
  河池市 451200 He Chi Shi
  来宾市 451300 Lai Bin Shi
  崇左市 451400 Chong Zuo Shi
海南省 460000
  海口市 460100 Hai Kou Shi
  三亚市 460200 San Ya Shi
  东方市 469092 Dong Fang Shi
云南省 530000
  曲靖市 530300 Qu Jing Shi
  文山壮族苗族自治州 532600 Wen Shan Zhuang Zu Miao Zu Zi Zhi Zhou
  昭通市 530600 Zhao Tong Shi
  昆明市 530100 Kun Ming Shi
  丽江市 530700 Li Jiang Shi
  楚雄彝族自治州 532300 Chu Xiong Yi Zu Zi Zhi Zhou
  玉溪市 530400 Yu Xi Shi
  保山市 530500 Bao Shan Shi
  普洱市 530800 Pu Er Shi
  红河哈尼族彝族自治州 532500 Hong He Ha Ni Zu Yi Zu Zi Zhi Zhou
  大理白族自治州 532900 Da Li Bai Zu Zi Zhi Zhou
  德宏傣族景颇族自治州 533100 De Hong Dai Zu Jing Po Zu Zi Zhi Zhou
山西省 140000
  大同市 140200 Da Tong Shi
  阳泉市 140300 Yang Quan Shi
  长治市 140400 Chang Zhi Shi
  晋中市 140700 Jin Zhong Shi
  忻州市 140900 Xin Zhou Shi
  晋城市 140500 Jin Cheng Shi
  运城市 140800 Yun Cheng Shi
  临汾市 141000 Lin Fen Shi
  吕梁市 141100 Lv Liang Shi
  太原市 140100 Tai Yuan Shi
  朔州市 140600 Shuo Zhou Shi
辽宁省 210000
  朝阳市 211300 Chao Yang Shi
  葫芦岛市 211400 Hu Lu Dao Shi
  本溪市 210500 Ben Xi Shi
  丹东市 210600 Dan Dong Shi
  铁岭市 211200 Tie Ling Shi
  沈阳市 210100 Shen Yang Shi
  大连市 210200 Da Lian Shi
  鞍山市 210300 An Shan Shi
  锦州市 210700 Jin Zhou Shi
  营口市 210800 Ying Kou Shi
  阜新市 210900 Fu Xin Shi
山东省 370000
  德州市 371400 De Zhou Shi
  聊城市 371500 Liao Cheng Shi
  滨州市 371600 Bin Zhou Shi
  枣庄市 370400 Zao Zhuang Shi
  济宁市 370800 Ji Ning Shi
  日照市 371100 Ri Zhao Shi
  临沂市 371300 Lin Yi Shi
  菏泽市 371700 He Ze Shi
  烟台市 370600 Yan Tai Shi
  威海市 371000 Wei Hai Shi
  济南市 370100 Ji Nan Shi
  淄博市 370300 Zi Bo Shi
  东营市 370500 Dong Ying Shi
  潍坊市 370700 Wei Fang Shi
  泰安市 370900 Tai An Shi
  莱芜市 371200 Lai Wu Shi
  青岛市 370200 Qing Dao Shi
黑龙江省 230000
  哈尔滨市 230100 Ha Er Bin Shi
  齐齐哈尔市 230200 Qi Qi Ha Er Shi
  鸡西市 230300 Ji Xi Shi
  鹤岗市 230400 He Gang Shi
  双鸭山市 230500 Shuang Ya Shan Shi
  大庆市 230600 Da Qing Shi
  牡丹江市 231000 Mu Dan Jiang Shi
  黑河市 231100 Hei He Shi
  绥化市 231200 Sui Hua Shi
  大兴安岭地区 232700 Da Xing An Ling Di Qu
上海市 310000
  上海市 310099 Shang Hai Shi
浙江省 330000
  嘉兴市 330400 Jia Xing Shi
  湖州市 330500 Hu Zhou Shi
  舟山市 330900 Zhou Shan Shi
  杭州市 330100 Hang Zhou Shi
  宁波市 330200 Ning Bo Shi
  绍兴市 330600 Shao Xing Shi
  温州市 330300 Wen Zhou Shi
  金华市 330700 Jin Hua Shi
  衢州市 330800 Qu Zhou Shi
  台州市 331000 Tai Zhou Shi
  丽水市 331100 Li Shui Shi
吉林省 220000
  长春市 220100 Chang Chun Shi
  吉林市 220200 Ji Lin Shi
  四平市 220300 Si Ping Shi
  辽源市 220400 Liao Yuan Shi
  通化市 220500 Tong Hua Shi
  白山市 220600 Bai Shan Shi
  松原市 220700 Song Yuan Shi
  白城市 220800 Bai Cheng Shi
  延边朝鲜族自治州 222400 Yan Bian Chao Xian Zu Zi Zhi Zhou
西藏自治区 540000
  拉萨市 540100 La Sa Shi
  林芝地区 542600 Lin Zhi Di Qu`

/**
 * Cuts only at line breaks that a visible character follows, so the indented cities stay in one
 * piece with the province above them. The lookahead doesn't consume that character; otherwise 安徽省
 * would lose its first sign. An indented province line would be taken for one more city of the
 * province before it, and a city line without indent would open a province of its own.
 */
export const cityCodeList = told.split(/\n(?=\S)/).map(lines => {
  // The first piece is the province's line, the rest are its cities without their indent. The
  // indent has to be exactly two spaces: with three, a space would stay in front and the name
  // would come out empty, while a line with one space wouldn't be cut off and would hang on to the
  // line above. A province without cities gets an empty list. The defaults here and below satisfy
  // the type checker, for which a piece may be undefined.
  const [head = '', ...cities] = lines.split('\n  ')
  // "广东省 440000" gives the name and the code as text, which becomes the number 440000 below. A
  // line without a code would end up with NaN. The four municipalities appear twice, as province
  // and as city, under different codes: 北京市 is 110000 here and 110099 as a city, so the two can't
  // stand in for each other.
  const [province = '', code] = head.split(' ')
  // For 海南省 this gives the number 460000 and three rows: 海口市, 三亚市 and 东方市. The province's code is
  // a number throughout, unlike those of the cities, and it isn't part of the rows, so whoever
  // flattens the list loses track of which province a city belongs to.
  return {
    province,
    code: Number(code),
    city: cities.map((line): CityRow => {
      // "深圳市 440300 Shen Zhen Shi" falls into the name, the code and the three syllables that
      // remain. A name must not contain a space, or its second half would be read as the code. The
      // pinyin may have as many syllables as it needs, as 恩施土家族苗族自治州 shows with eleven.
      const [name = '', own = '', ...py] = line.split(' ')
      // Four digits are compared because two wouldn't do: 110099, 120099, 310099 and 500099 become
      // numbers, but 东莞市 with 441999 and 中山市 with 442099 also end in 99 and stay texts. The
      // syllables are joined again with single spaces. They must begin with a capital, since the
      // letter groups compare the first sign with the tag, and they can't serve as a key: 苏州市 and
      // 宿州市 are both "Su Zhou Shi".
      return { name, code: own.endsWith('0099') ? Number(own) : own, py: py.join(' ') }
    }),
  }
})
