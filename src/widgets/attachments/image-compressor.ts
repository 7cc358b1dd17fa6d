/** A file as the phone's chooser gives it, with the reduced copy that the compressor adds. */
export type ChosenFile = File & { base64?: string; id?: unknown; lastModifiedDate?: unknown }

export interface CompressOptions {
  /** The box that the copy fits into, and the quality of a JPEG from 0 to 1; `false` reduces nothing. */
  compress: false | { width: number; height: number; quality: number }
  /** "file" hands on a new file made of the copy, anything else the chosen one with the copy in `base64`. */
  type?: string
  onError?(file: ChosenFile, error: Error): void
}

/** Only the longer side is compared, each with its own bound. */
export function fitInto(w: number, h: number, box: { width: number; height: number }): [w: number, h: number] {
  if (w < h) return h > box.height ? [Math.floor((box.height * w) / h), box.height] : [w, h]
  return w > box.width ? [box.width, Math.floor((box.width * h) / w)] : [w, h]
}

function inExif(view: DataView, at: number): number {
  if (view.getUint32(at) !== 0x45786966) return 1
  const start = at + 6
  const little = view.getUint16(start) === 0x4949
  const directory = start + view.getUint32(start + 4, little)
  for (let i = 0; i < view.getUint16(directory, little); i++) {
    const entry = directory + 2 + 12 * i
    if (view.getUint16(entry, little) === 0x0112) return view.getUint16(entry + 8, little)
  }
  return 1
}

/** How a JPEG wants to be turned, by its orientation tag; 1, upright, for everything that names none. */
export function orientationOf(bytes: Uint8Array): number {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  try {
    if (view.getUint16(0) !== 0xffd8) return 1
    for (let at = 2; at < view.byteLength; at += 2 + view.getUint16(at + 2)) {
      const marker = view.getUint16(at)
      if (marker === 0xffe1) return inExif(view, at + 4)
      if (marker >> 8 !== 0xff) return 1
    }
  } catch {
    // The file ends in the middle of a mark.
  }
  return 1
}

type Matrix = [a: number, b: number, c: number, d: number, e: number, f: number]
/** By orientation tag, for a picture of w × h. From 5 on it lies on its side. */
const TURNS: Record<number, (w: number, h: number) => Matrix> = {
  2: (w) => [-1, 0, 0, 1, w, 0],
  3: (w, h) => [-1, 0, 0, -1, w, h],
  4: (_, h) => [1, 0, 0, -1, 0, h],
  5: () => [0, 1, 1, 0, 0, 0],
  6: (_, h) => [0, 1, -1, 0, h, 0],
  7: (w, h) => [0, -1, -1, 0, h, w],
  8: (w) => [0, -1, 1, 0, 0, w],
}
/** Newer web views turn pictures by themselves. */
const turnsItself = () => CSS.supports('image-orientation', 'from-image')

/** Some phones decode large JPEGs squashed: the part of the height that is filled. */
function squashOf(image: HTMLImageElement): number {
  const height = image.naturalHeight
  const context = Object.assign(document.createElement('canvas'), { width: 1, height }).getContext('2d')
  if (!context || !height) return 1
  try {
    context.drawImage(image, 0, 0)
    const { data } = context.getImageData(0, 0, 1, height)
    let [low, high, y] = [0, height, height]
    while (y > low) {
      if (data[4 * (y - 1) + 3] === 0) high = y
      else low = y
      y = Math.floor((high + low) / 2)
    }
    return y / height || 1
  } catch {
    return 1
  }
}

const isJpeg = ({ type }: File) => /image\/jpe?g/.test(type)

function bytesOf(dataUrl: string): Uint8Array<ArrayBuffer> {
  const text = atob(dataUrl.slice(dataUrl.indexOf(',') + 1))
  return Uint8Array.from(text, (char) => char.charCodeAt(0))
}

function reduced(file: File, dataUrl: string, image: HTMLImageElement, box: { width: number; height: number; quality: number }): string {
  const [w, h] = fitInto(image.naturalWidth, image.naturalHeight, box)
  const orientation = !isJpeg(file) || turnsItself() ? 1 : orientationOf(bytesOf(dataUrl))
  const [width, height] = orientation > 4 ? [h, w] : [w, h]
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d')
  const turn = TURNS[orientation]?.(w, h)
  if (turn) context?.setTransform(...turn)
  context?.drawImage(image, 0, 0, w, h / (isJpeg(file) ? squashOf(image) : 1))
  return isJpeg(file) ? canvas.toDataURL('image/jpeg', box.quality) : canvas.toDataURL(file.type)
}

const hasFailed = (dataUrl: string) => !/;base64,./.test(dataUrl) || dataUrl.includes(';base64,null')

/**
 * Makes a small, upright copy of a chosen picture and calls `next` once with what is to be uploaded,
 * or with nothing when the copy couldn't be written. What is no picture goes on unchanged.
 */
export function ImageCompressor(file: ChosenFile, { compress, type, onError }: CompressOptions, next: (file?: ChosenFile) => void): void {
  const reader = new FileReader()
  reader.onerror = () => next(file)
  reader.onload = () => {
    const whole = String(reader.result)
    if (!compress) return next(Object.assign(file, { base64: whole }))
    const image = new Image()
    image.onerror = () => next(file)
    image.onload = () => {
      const copy = reduced(file, whole, image, compress)
      const failed = hasFailed(copy)
      if (type === 'file') {
        if (failed) return next(file)
        const { id, name, lastModified, lastModifiedDate } = file
        const mime = /^data:([^;]*)/.exec(copy)?.[1] ?? file.type
        const small = new File([bytesOf(copy)], name, { type: mime, lastModified })
        return next(Object.assign(small, { id }, lastModifiedDate !== undefined && !('lastModifiedDate' in small) && { lastModifiedDate }))
      }
      if (!failed) return next(Object.assign(file, { base64: copy }))
      onError?.(file, new Error(`Compress fail, dataURL is ${copy}.`))
      next()
    }
    image.src = whole
  }
  reader.readAsDataURL(file)
}
