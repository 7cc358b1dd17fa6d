/** For web views without storage: a cookie would send the login context with every request. */
const memory = new Map<string, string>()

/** One setting on the device, under "DS" + its name. Values are the caller's own text; a missing one reads as ''. */
export function readSetting(name: string): string {
  try {
    return localStorage.getItem(`DS${name}`) ?? ''
  } catch {
    return memory.get(name) ?? ''
  }
}

export function writeSetting(name: string, text: string): void {
  try {
    localStorage.setItem(`DS${name}`, text)
  } catch {
    memory.set(name, text)
  }
}
