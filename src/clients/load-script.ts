/** Runs a script that sets plain globals; one that didn't load can be asked for again. */
export const loadScript = (src: string): Promise<void> =>
  new Promise((resolve, reject) => {
    const script = document.createElement('script')
    script.src = src
    script.onload = () => resolve()
    script.onerror = () => {
      script.remove()
      reject(new Error('A script does not load'))
    }
    document.head.append(script)
  })
