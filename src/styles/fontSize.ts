/** Text sizes in points. */
export const fontSize = {
  heading1: 44,
  heading2: 40,
  heading3: 36,
  heading4: 32,
  heading5: 28,
  heading6: 24,
  heading667: 21,
  heading7: 20,
  heading8: 18,
  heading9: 16,
  heading10: 14,
  heading11: 12,
  heading12: 10,
  heading13: 8,
  heading14: 6,
  heading15: 4,
} as const;
