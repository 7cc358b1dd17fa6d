import { expect, test } from 'vitest'
import { fitInto, orientationOf } from './image-compressor'

test.each([
  [4000, 3000, [1600, 1200]],
  [3000, 4000, [1200, 1600]],
  [1601, 1000, [1600, 999]],
  [1600, 1600, [1600, 1600]],
  [1000, 800, [1000, 800]],
])('%d × %d becomes %j', (w, h, size) => expect(fitInto(w, h, { width: 1600, height: 1600 })).toEqual(size))

const exif = (little: boolean, value: number) => {
  const number = (bytes: number, n: number) => {
    const digits = Array.from({ length: bytes }, (_, at) => (n >> (8 * at)) & 255)
    return little ? digits : digits.reverse()
  }
  const entry = [...number(2, 0x0112), ...number(2, 3), ...number(4, 1), ...number(2, value), 0, 0]
  const tiff = [...(little ? [0x49, 0x49] : [0x4d, 0x4d]), ...number(2, 42), ...number(4, 8), ...number(2, 1), ...entry]
  return [0xff, 0xe1, 0, tiff.length + 8, 0x45, 0x78, 0x69, 0x66, 0, 0, ...tiff]
}
const JFIF = [0xff, 0xe0, 0, 4, 1, 1]
test.each<[string, number[], number]>([
  ['little-endian, behind another mark', [0xff, 0xd8, ...JFIF, ...exif(true, 6)], 6],
  ['big-endian', [0xff, 0xd8, ...exif(false, 3)], 3],
  ['without a tag', [0xff, 0xd8, ...JFIF, 0, 0, 0, 0], 1],
  ['cut off', [0xff, 0xd8, ...exif(true, 6).slice(0, 20)], 1],
  ['no JPEG', [0x89, 0x50, 0x4e, 0x47], 1],
])('%s', (_name, bytes, orientation) => expect(orientationOf(Uint8Array.from(bytes))).toBe(orientation))
