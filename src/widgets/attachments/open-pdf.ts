import './for-old-web-views'
import { getDocument, type PDFDocumentLoadingTask, PDFWorker } from 'pdfjs-dist/legacy/build/pdf.mjs'
import PdfPort from './pdf-worker?worker'

/** One for all documents: the last one's own would still be ending when the next is opened. */
const worker = PDFWorker.create({ port: new PdfPort() })

const beside = (folder: string) => new URL(`${folder}/`, document.baseURI).href
/** Chinese texts without fonts of their own need the character maps, scanned pages the decoders. Nothing in a file becomes code. */
export const openPdf = (url: string): PDFDocumentLoadingTask =>
  getDocument({ url, worker, isEvalSupported: false, cMapUrl: beside('cmaps'), wasmUrl: beside('wasm') })
