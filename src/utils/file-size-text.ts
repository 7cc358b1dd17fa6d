/** 102400 → "100KB"; from 1000 on in the next unit; at most two decimals, cut. */
export function formatFileSize(bytes: number): string {
  let size = bytes / 1024
  let unit = 'KB'
  for (const larger of ['MB', 'GB']) {
    if (size < 1000) break
    size /= 1024
    unit = larger
  }
  return Math.trunc(size * 100) / 100 + unit
}
