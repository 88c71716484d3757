/** Text sizes in points. */
export const fontSize = {
  heading8: 18,
  heading9: 16,
  heading10: 14,
  heading11: 12,
} as const;
