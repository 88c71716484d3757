/** Placeholder: see below. */
export function checkProps(_name: string, _instance: unknown) {}
