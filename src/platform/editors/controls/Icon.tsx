/** SVG paths in a box of 24 × 24. The app's icon fonts are not available in a web view. */
const ICONS = {
  close: 'M6 6l12 12M18 6L6 18',
  undo: 'M8 5L4 9l4 4M4 9h10a5.5 5.5 0 0 1 0 11h-4',
  redo: 'M16 5l4 4-4 4M20 9H10a5.5 5.5 0 0 0 0 11h4',
  remove: 'M4 7h16M9 7V4h6v3M6 7l1 13h10l1-13M10 11v5M14 11v5',
  add: 'M12 5v14M5 12h14',
  left: 'M14 6l-6 6 6 6',
  right: 'M10 6l6 6-6 6',
  play: 'M7 4.5v15L19.5 12z',
  pause: 'M7 5h3v14H7zM14 5h3v14h-3z',
  arrow: 'M5 19L19 5M10 5h9v9',
  rectangle: 'M7 4h10a3 3 0 0 1 3 3v10a3 3 0 0 1-3 3H7a3 3 0 0 1-3-3V7a3 3 0 0 1 3-3z',
  ellipse:
    'M9.8 3.8a8.5 8.5 0 0 1 4.4 0M18 6a8.5 8.5 0 0 1 2.2 3.8M20.2 14.2A8.5 8.5 0 0 1 18 18M14.2 20.2a8.5 8.5 0 0 1-4.4 0M6 18a8.5 8.5 0 0 1-2.2-3.8M3.8 9.8A8.5 8.5 0 0 1 6 6',
  scribble: 'M3 14c3-5 7-10 9-8s-7 10-4 12 7-8 9-7-2 6 0 7 3-1 4-2',
  text: 'M5 7V5h14v2M12 5v14M9 19h6',
  eraser: 'M9 20l-5.5-5.5L14 4l7 7-9 9zM8 10l7 7M12 20h8',
  pencil: 'M4 20l1-4.5L16.5 4 20 7.5 8.5 19zM14 6.5l3.5 3.5',
  sliders: 'M4 7h9M17 7h3M4 17h3M11 17h9M13 7a2 2 0 1 0 4 0a2 2 0 1 0-4 0M7 17a2 2 0 1 0 4 0a2 2 0 1 0-4 0',
  crop: 'M7 3v14h14M3 7h14v14',
  redact: 'M3 7h18v10H3zM3 13l6-6M5 17L15 7M11 17L21 7M17 17l4-4',
  turnLeft: 'M4 4v5h5M4.5 9A8 8 0 1 1 4.5 15',
  turnRight: 'M20 4v5h-5M19.5 9A8 8 0 1 0 19.5 15',
  flipHorizontal: 'M12 3v18M8.5 7v10H3zM15.5 7v10H21z',
  flipVertical: 'M3 12h18M7 8.5h10V3zM7 15.5h10V21z',
  whole: 'M4 9V4h5M15 4h5v5M20 15v5h-5M9 20H4v-5',
  brightness:
    'M8 12a4 4 0 1 0 8 0a4 4 0 1 0-8 0M12 3v2M12 19v2M3 12h2M19 12h2M5.6 5.6L7 7M17 17l1.4 1.4M5.6 18.4L7 17M17 7l1.4-1.4',
  contrast: 'M3.5 12a8.5 8.5 0 1 0 17 0a8.5 8.5 0 1 0-17 0M12 3.5v17M12 8h7M12 12h8.5M12 16h7',
  saturation: 'M12 3.5c4 4.5 6 7.5 6 11a6 6 0 0 1-12 0c0-3.5 2-6.5 6-11z',
  clarity: 'M12 4l9 16H3zM12 4v16',
  music: 'M9 18V6l11-2v12M4 18a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0M15 16a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0',
  film: 'M3 5h18v14H3zM7 5v14M17 5v14M3 9.5h4M3 14.5h4M17 9.5h4M17 14.5h4',
  sticker: 'M13 20H7a3 3 0 0 1-3-3V7a3 3 0 0 1 3-3h10a3 3 0 0 1 3 3v6zM13 20v-4a3 3 0 0 1 3-3h4',
  scissors:
    'M3 7a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0M3 17a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0M7.5 8.5L21 18M7.5 15.5L21 6',
  photo: 'M3 5h18v14H3zM3 16l5-5 5 5 3-3 5 4M16 9h.1',
};

export type IconName = keyof typeof ICONS;

export const Icon = ({ name }: { name: IconName }) => <Lines path={ICONS[name]} />;

/** `path` lies in a box of `side` × `side`. */
export const Lines = ({ path, side = 24 }: { path: string; side?: number }) => (
  <svg aria-hidden="true" width={24} height={24} viewBox={`0 0 ${side} ${side}`} strokeWidth={side / 14}>
    <path d={path} />
  </svg>
);
