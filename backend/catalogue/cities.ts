/*
 * Parses a table of twenty cities into rows keyed by city id. The order of the lines matters
 * beyond this table: dealers are handed out to the cities in turn, so moving a line moves dealers.
 */
import { collection } from '../world.ts'

/** Cities where the trade is at home, with their centres (GCJ-02). */
export interface City {
  cityId: number
  cityName: string
  /**
   * Equals `cityName` for 上海市, 北京市, 重庆市 and 天津市; a dealer's address then names it just once.
   */
  province: string
  longitude: number
  latitude: number
  /** first letters of its plates */
  plate: string
  districts: string[]
}

const told = `440300 深圳市 广东省 114.0579 22.5431 粤B 宝安区 龙岗区
440100 广州市 广东省 113.2644 23.1291 粤A 白云区 番禺区
441900 东莞市 广东省 113.7518 23.0207 粤S 虎门镇 寮步镇
440600 佛山市 广东省 113.1214 23.0215 粤E 南海区 顺德区
310100 上海市 上海市 121.4737 31.2304 沪A 嘉定区 青浦区
110100 北京市 北京市 116.4074 39.9042 京A 大兴区 通州区
510100 成都市 四川省 104.0665 30.5723 川A 双流区 新都区
330100 杭州市 浙江省 120.1551 30.2741 浙A 萧山区 余杭区
420100 武汉市 湖北省 114.3054 30.5931 鄂A 东西湖区 江夏区
610100 西安市 陕西省 108.9398 34.3416 陕A 未央区 灞桥区
320500 苏州市 江苏省 120.5853 31.2989 苏E 吴中区 相城区
410100 郑州市 河南省 113.6254 34.7466 豫A 中牟县 惠济区
430100 长沙市 湖南省 112.9388 28.2282 湘A 雨花区 长沙县
500100 重庆市 重庆市 106.5516 29.563 渝A 巴南区 渝北区
320100 南京市 江苏省 118.7969 32.0603 苏A 江宁区 栖霞区
120100 天津市 天津市 117.2008 39.0842 津A 西青区 北辰区
370100 济南市 山东省 117.1205 36.651 鲁A 历城区 天桥区
340100 合肥市 安徽省 117.2272 31.8206 皖A 包河区 肥东县
350200 厦门市 福建省 118.0894 24.4798 闽D 集美区 同安区
530100 昆明市 云南省 102.8329 24.8801 云A 官渡区 呈贡区`

export const cities = collection<City>('cityId', () =>
  told.split('\n').map(line => {
    // Whatever follows the plate is a district, so a line may list more than two. Fields are split
    // at single spaces; a doubled one would shift those after it.
    const [id, cityName = '', province = '', longitude, latitude, plate = '', ...districts] = line.split(' ')
    return {
      cityId: Number(id),
      cityName,
      province,
      longitude: Number(longitude),
      latitude: Number(latitude),
      plate,
      districts,
    }
  }),
)
