import { tenDigitsOf } from '@/foundation/format/phones';

/** Fixed characters, and one pattern for each place that is typed. */
type SlotMask = readonly (string | RegExp)[];
/** Digits in groups of three behind a prefix. */
interface NumberMask {
  prefix?: string;
  delimiter: string;
}
export type Mask = SlotMask | NumberMask;

const digit = /\d/;
const digits = (count: number): RegExp[] => Array.from({ length: count }, () => digit);

export const phoneMask: SlotMask = ['(', ...digits(3), ')', ' ', ...digits(3), '-', ...digits(4)];

interface Masked {
  masked: string;
  /** What was typed, without the mask's own characters. */
  raw: string;
}

const isSlotMask = (mask: Mask): mask is SlotMask => Array.isArray(mask);

/** Fixed characters appear once something is typed behind them, so that they never block deleting. */
function fillSlots(text: string, mask: SlotMask): Masked {
  let masked = '';
  let raw = '';
  let fixed = '';
  let rest = text;
  for (const slot of mask) {
    if (typeof slot === 'string') {
      fixed += slot;
      if (rest.startsWith(slot)) rest = rest.slice(slot.length);
      continue;
    }
    const index = rest.search(slot);
    if (index < 0) break;
    const typed = rest.charAt(index);
    masked += fixed + typed;
    raw += typed;
    fixed = '';
    rest = rest.slice(index + 1);
  }
  return { masked, raw };
}

function groupDigits(text: string, { prefix = '', delimiter }: NumberMask): Masked {
  const typed = prefix && text.startsWith(prefix) ? text.slice(prefix.length) : text;
  // Cents come with a pasted price. Without their point they would make it a hundred times as high.
  const raw = typed
    .replace(/\.\d{1,2}$/, '')
    .replace(/\D/g, '')
    .replace(/^0+(?=\d)/, '');
  return { raw, masked: raw && prefix + raw.replace(/\B(?=(\d{3})+$)/g, delimiter) };
}

export function applyMask(text: string, mask?: Mask): Masked {
  if (!mask) return { masked: text, raw: text };
  return isSlotMask(mask) ? fillSlots(text, mask) : groupDigits(text, mask);
}

const maskedPhone = (text: string) => applyMask(tenDigitsOf(text) ?? text, phoneMask).masked;

/** The mask would cut or shift the digits of a foreign number, or of one with an extension. */
const fitsPhoneMask = (phone: string) =>
  tenDigitsOf(phone) !== undefined || (!/[^\d\s().-]/.test(phone) && phone.replace(/\D/g, '').length <= 10);

/** Masks only a complete number. One that is being typed is masked already; any other is shown as it is. */
export const shownInPhoneMask = (phone: string): string => (tenDigitsOf(phone) ? maskedPhone(phone) : phone);

/** The field's new text after a keystroke that changed `before` into `typed`. */
export const typedIntoPhoneMask = (typed: string, before: string): string =>
  fitsPhoneMask(before) || fitsPhoneMask(typed) ? maskedPhone(typed) : typed;
