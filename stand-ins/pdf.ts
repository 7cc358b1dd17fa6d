const hex = (text: string) => Array.from(text, (sign) => (sign.codePointAt(0) ?? 0).toString(16).padStart(4, '0')).join('')

/** A document of a few pages with a line of text each, in a Chinese font that the reader must bring along. */
export function pdfOf(lines: readonly string[]): Response {
  const pages = lines.map((_, i) => 5 + 2 * i)
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    `<</Type/Pages/Kids[${pages.map((page) => `${page} 0 R`).join(' ')}]/Count ${lines.length}>>`,
    '<</Type/Font/Subtype/Type0/BaseFont/STSong-Light/Encoding/UniGB-UCS2-H/DescendantFonts[<</Type/Font/Subtype/CIDFontType0/BaseFont/STSong-Light/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 2>>/DW 1000/FontDescriptor 4 0 R>>]>>',
    '<</Type/FontDescriptor/FontName/STSong-Light/Flags 6/FontBBox[-25 -254 1000 880]/ItalicAngle 0/Ascent 880/Descent -120/CapHeight 880/StemV 93>>',
  ]
  for (const [i, line] of lines.entries()) {
    const text = `BT/F1 24 Tf 72 720 Td<${hex(line)}>Tj ET`
    objects.push(`<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Resources<</Font<</F1 3 0 R>>>>/Contents ${(pages[i] ?? 0) + 1} 0 R>>`)
    objects.push(`<</Length ${text.length}>>stream\n${text}\nendstream`)
  }
  let file = '%PDF-1.4\n'
  const places = objects.map((object, i) => {
    const place = String(file.length).padStart(10, '0')
    file += `${i + 1} 0 obj${object}endobj\n`
    return `${place} 00000 n \n`
  })
  const size = objects.length + 1
  file += `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}trailer<</Size ${size}/Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF`
  return new Response(file, { headers: { 'Content-Type': 'application/pdf' } })
}
