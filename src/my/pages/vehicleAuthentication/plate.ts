import { reactive } from 'vue'

/** Plates have seven characters, those of new-energy vehicles eight. */
const BOXES = 8

/** A plate as it is typed, a box for each character. */
export function usePlateBoxes(plate: string) {
  const plain = reactive({
    boxes: Array.from({ length: BOXES }, (_, index) => plate[index] ?? ''),
    /** the box that the next key fills */
    at: 0,
    /** the eighth box is asked for */
    newEnergy: false,

    type(key: string) {
      plain.boxes[plain.at] = key
      plain.at = Math.min(plain.at + 1, BOXES - 1)
    },
    addEighth() {
      plain.newEnergy = true
      const empty = plain.boxes.indexOf('')
      if (empty >= 0) plain.at = empty
    },
    /** Empties the box, or the one before when there is nothing in it. */
    erase() {
      if (!plain.boxes[plain.at] && plain.at > 0) plain.at--
      plain.boxes[plain.at] = ''
      plain.newEnergy = false
    },
    text: () => plain.boxes.join(''),
  })
  return plain
}
