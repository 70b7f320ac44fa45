/*
 * Groups a mixed list of cities and compares headings and order, including characters with several
 * readings, misread names and a name without a letter.
 */
import { expect, test } from 'vitest'
import { groupCities } from './cities'

test('cities stand under the letter they are called by', async () => {
  const names = '重庆 长沙市 厦门 六安市 亳州 乐清市 石家庄 长春市 蚌埠 沈阳 台州 郑州 阿坝 单县 -'.split(' ')
  const cities = names.map((cityName, cityId) => ({ cityId, cityName }))
  const groups = await groupCities(cities)
  expect(groups.map(group => group.tag + group.textArray.map(city => city.cityName).join(' '))).toEqual([
    'A阿坝',
    'B蚌埠 亳州',
    'C长春市 长沙市 重庆',
    'L六安市',
    'S单县 沈阳 石家庄',
    'T台州',
    'X厦门',
    'Y乐清市',
    'Z郑州',
    '#-',
  ])
  // The groups hold the caller's own objects, not copies; index 12 is 阿坝.
  expect(groups[0]!.textArray[0]).toBe(cities[12])
  expect(await groupCities(undefined)).toEqual([])
})
