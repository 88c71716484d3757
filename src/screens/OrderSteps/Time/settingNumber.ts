import type { Setting } from '@/session/records';

/** A setting that holds a number above 0; else what is given for it. */
export const settingNumber = (settings: readonly Setting[], key: string, otherwise: number): number => {
  const value = Number(settings.find((setting) => setting.key === key)?.value);
  return value > 0 ? value : otherwise;
};
