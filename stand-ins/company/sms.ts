/** Text messages that the company's services have sent, newest last. */
export const sentSms: { phone: string; text: string }[] = []

const codes = new Map<string, { phone: string; code: string }>()

/** Sends a code and gives the id under which it is checked. */
export function sendCode(phone: string): string {
  const id = `sms-${sentSms.length + 1}`
  const code = String(Math.floor(100_000 + Math.random() * 900_000))
  codes.set(id, { phone, code })
  sentSms.push({ phone, text: `您的验证码是${code}，请勿告诉他人。` })
  return id
}

/** The phone that the code went to, when it is the right one. */
export function phoneOfCode(id: string, code: string): string | undefined {
  const sent = codes.get(id)
  return sent?.code === code ? sent.phone : undefined
}
