import { expect, test } from 'vitest'
import { runtimeConfig } from '@/clients/runtime-config'
import { fileNameIn, pdfAddress, webAddress } from './file-address'

test.each([
  ['', 'D:\\Document\\Document\\1.pdf', 'http://page//Document\\Document\\1.pdf'],
  ['', 'elsewhere/1.pdf', ''],
  ['https://erp', 'https://erp/pdf/1.pdf', 'https://erp/pdf/1.pdf'],
  ['https://erp', 'javascript:alert(1)', ''],
])('with the ERP service at %j the PDF %s is read from %j', (base, path, address) => {
  runtimeConfig.ErpBaseUrl = base
  expect(pdfAddress(path, 'http://page')).toBe(address)
})

test.each([
  ['/files/1.png', 'http://page/files/1.png'],
  ['https://erp/1.png', 'https://erp/1.png'],
  ['data:text/html,1', ''],
  [undefined, ''],
])('%s is read from %j', (text, address) => expect(webAddress(text, 'http://page/')).toBe(address))

test.each([
  ['http://erp/files/%E8%AE%A2%E7%A5%A8%E5%8D%95.pdf?v=1/2', '订票单.pdf'],
  ['100%.pdf', '100%.pdf'],
  [null, ''],
])('by its address %s a file is called %j', (url, name) => expect(fileNameIn(url)).toBe(name))
