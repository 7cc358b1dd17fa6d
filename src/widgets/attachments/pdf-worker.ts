import './for-old-web-views'
import 'pdfjs-dist/legacy/build/pdf.worker.mjs'
