import type { Setting } from '@/session/records';

/** The number that a setting holds, or `otherwise` when there is none above 0. */
export const settingNumber = (settings: readonly Setting[], key: string, otherwise: number): number => {
  const value = Number(settings.find((setting) => setting.key === key)?.value);
  return value > 0 ? value : otherwise;
};
