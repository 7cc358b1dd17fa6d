import { expect, test } from 'vitest'
import { type ChosenFile, type CompressOptions, ImageCompressor } from './image-compressor'

const box = { width: 1600, height: 1600, quality: 0.5 }
const compressed = (file: File, options: CompressOptions) =>
  new Promise<ChosenFile | undefined>((resolve) => ImageCompressor(file, options, resolve))

async function sizeOf(url: string) {
  const image = Object.assign(new Image(), { src: url })
  await image.decode()
  return [image.naturalWidth, image.naturalHeight]
}
/** The left half is red. With a tag, a JPEG that wants to be turned clockwise. */
async function picture(type: string, turned = false): Promise<File> {
  const canvas = Object.assign(document.createElement('canvas'), { width: 2000, height: 1000 })
  const context = canvas.getContext('2d')
  for (const [at, colour] of ['#f00', '#00f'].entries()) {
    if (context) context.fillStyle = colour
    context?.fillRect(1000 * at, 0, 1000, 1000)
  }
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type))
  const bytes = new Uint8Array(await (blob as Blob).arrayBuffer())
  const tiff = [0x4d, 0x4d, 0, 42, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, 6, 0, 0, 0, 0, 0, 0]
  const tag = Uint8Array.from([0xff, 0xe1, 0, tiff.length + 8, 0x45, 0x78, 0x69, 0x66, 0, 0, ...tiff])
  return new File(turned ? [bytes.slice(0, 2), tag, bytes.slice(2)] : [bytes], '现场', { type })
}

test('the chosen picture goes on with a small upright copy, or the copy in its place', async () => {
  const png = await picture('image/png')
  const same = await compressed(png, { compress: box })
  expect(same).toBe(png)
  expect(same?.base64).toMatch(/^data:image\/png/)
  expect(await sizeOf(same?.base64 ?? '')).toEqual([1600, 800])

  const upright = await compressed(await picture('image/jpeg', true), { compress: box, type: 'file' })
  expect([upright?.name, upright?.type]).toEqual(['现场', 'image/jpeg'])
  expect(await sizeOf(URL.createObjectURL(upright as File))).toEqual([800, 1600])
})

test('what is no picture goes on as it is', async () => {
  const report = new File(['x'], '保单.pdf', { type: 'application/pdf' })
  expect(await compressed(report, { compress: box })).toBe(report)
  expect((await compressed(report, { compress: false }))?.base64).toBe('data:application/pdf;base64,eA==')
})
