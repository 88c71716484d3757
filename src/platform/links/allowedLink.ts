/** Addresses come from records and settings, so only kinds that can't run code may be opened. Throws for any other. */
export function allowedLink(url: string): string {
  if (!/^(https?|tel|sms|mailto):/i.test(url.trim())) throw new Error('This kind of link cannot be opened');
  return url.trim();
}

export const query = (values: Record<string, string | number | undefined>) =>
  Object.entries(values)
    .filter(([, value]) => value !== undefined && value !== '')
    .map(([name, value]) => `${name}=${encodeURIComponent(value!)}`)
    .join('&');
