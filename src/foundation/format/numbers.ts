/** The digits of a text as one whole number: "2,450 sq ft" gives 2450. Not a number when it has none. */
export const removeSpecialCharacterAndGetNumber = (text: string | null | undefined): number | null =>
  text ? Number.parseInt(text.replace(/\D/g, ''), 10) : null;

/** A typed price, rounded: "$450,000.50" gives 450001. Null when the text holds no digit. */
export function readPrice(text: string | number | null | undefined): number | null {
  const price = Number.parseFloat(String(text ?? '').replace(/[^\d.]/g, ''));
  return Number.isNaN(price) ? null : Math.round(price);
}
