/** All measures follow the root unit: a tenth of the page's width. */
export function adaptScreenSize(): void {
  const adapt = () => void (document.documentElement.style.fontSize = `${document.documentElement.clientWidth / 10}px`)
  adapt()
  addEventListener('resize', adapt)
}
