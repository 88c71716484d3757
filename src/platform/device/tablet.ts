export const isTabletSize = (window: { width: number; height: number }) =>
  Math.min(window.width, window.height) >= 600;
