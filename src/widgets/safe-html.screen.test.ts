import { expect, test } from 'vitest'
import { cleanHtml, editableHtml } from './clean-html'

const OUTSIDE = 'target="_blank" rel="noopener noreferrer"'

test.each([
  ['text with its looks', '<p style="color: red"><b>通知</b></p>', '<p style="color: red;"><b>通知</b></p>'],
  [
    'a table',
    '<table><tbody><tr><td colspan="2">1</td></tr></tbody></table>',
    '<table><tbody><tr><td colspan="2">1</td></tr></tbody></table>',
  ],
  ['a picture of the server', '<img src="/files/1.png" alt="图">', '<img src="/files/1.png" alt="图">'],
  ['scripts and handlers', '<script>alert(1)</script><img src="x" onerror="alert(1)">', '<img src="x">'],
  ['links that run something', '<a href="javascript:alert(1)">开</a>', `<a ${OUTSIDE}>开</a>`],
  ['links to a file', `<a href="/files/1.pdf?id=1#page=2">开</a>`, `<a href="/files/1.pdf?id=1#page=2" ${OUTSIDE}>开</a>`],
  ...['/files/1.html', '/files/1.html;1.pdf', '/onlinePreview?url=1.pdf'].map((page) => [
    `links to what may be a page of this server: ${page}`,
    `<a href="${page}">开</a>`,
    `<a href="${page}" download="" ${OUTSIDE}>开</a>`,
  ]),
  ['links elsewhere', `<a href="https://bus.test/#/news">开</a>`, `<a href="https://bus.test/#/news" ${OUTSIDE}>开</a>`],
  [
    'links to a screen of this application',
    `<a href="#/wage">开</a><a href="${location.origin}/#name">开</a>`,
    `<a ${OUTSIDE}>开</a>`.repeat(2),
  ],
  // Also in place of a file that isn't there
  ...['/?http%5Faddress=http://evil.test', '/1.pdf?http_address=http://evil.test', '/1.pdf#/wage?http_address=http://evil.test'].map(
    (link) => [`links that choose a service for it: ${link}`, `<a href="${link}">开</a>`, `<a ${OUTSIDE}>开</a>`],
  ),
  ['a link that is no address', '<a href="http://[#/">开</a>', `<a href="http://[#/" ${OUTSIDE}>开</a>`],
  ['frames and forms', '<iframe src="/"></iframe><form><input name="a">密码</form>', '密码'],
  ['what would cover the screen', '<div style="position: fixed; top: 0; width: 50%">盖</div>', '<div style="width: 50%;">盖</div>'],
  [
    'what would load from a style',
    '<p style="background-color: red; background-image: url(/x)">底</p>',
    '<p style="background-color: red;">底</p>',
  ],
])('%s', (_name, html, clean) => expect(cleanHtml(html)).toBe(clean))

test.each([
  ['the looks', '<p style="margin-left: 2em; font-family: SimSun"><a id="end" href="#top">注</a><!-- pagebreak --></p>'],
  ['a film', '<video src="/files/1.mp4" controls=""></video>'],
  ['scripts and handlers', '<script>alert(1)</script><p onclick="alert(1)"><a href="javascript:alert(1)">开</a></p>', '<p><a>开</a></p>'],
  ['frames and forms', '<iframe src="/"></iframe><form><input name="a">密码</form>', '密码'],
  // The editor takes the blank without a width away, and what follows it would be markup.
  ['a form hidden in a comment', '<p>通知<!--\uFEFF><\uFEFFform>--><!-- pagebreak --></p>', '<p>通知<!-- pagebreak --></p>'],
])('%s in a text to be corrected', (_name, html, kept = html) => expect(editableHtml(html)).toBe(kept))
