/*
 * Feeds keys to the plate boxes one at a time and compares the joined text: `<` erases, `+` asks
 * for the eighth box, anything else is typed.
 */
import { expect, test } from 'vitest'
import { usePlateBoxes } from './plate'

const typed = (keys: string, plate = '') => {
  const boxes = usePlateBoxes(plate)
  for (const key of keys) {
    if (key === '<') boxes.erase()
    else if (key === '+') boxes.addEighth()
    else boxes.type(key)
  }
  return boxes
}

// In `粤B12<34` four keys leave the cursor on the empty box 4, so erasing steps back and clears the
// 2 in box 3; then 3 and 4 fill boxes 3 and 4.
test.each([
  ['粤B12345', '', '粤B12345'],
  ['粤BD123456', '', '粤BD12346'], // the last box takes what comes after it
  ['粤B1<<<沪', '', '沪'],
  ['粤B12<34', '', '粤B134'],
  ['', '粤BD12345', '粤BD12345'],
  ['+9', '粤B12345', '粤B123459'],
])('%s after "%s" reads %s', (keys, before, after) => expect(typed(keys, before).text()).toBe(after))
