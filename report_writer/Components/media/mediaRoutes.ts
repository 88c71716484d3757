import { isFormTarget, type MediaTarget } from '../../document/media/targets';

const OF_LINES = {
  camera: 'Media',
  gallery: 'Gallary',
  reorder: 'ReorderMedia',
  delete: 'DeleteMedia',
} as const;
const OF_FORMS = {
  camera: 'PDFCamera',
  gallery: 'PDFGallary',
  reorder: 'PDFReorderMedia',
  delete: 'PDFDeleteMedia',
} as const;

/** A form's routes show the same screens, locked to portrait. */
export const mediaRoutes = (target: MediaTarget) => (isFormTarget(target) ? OF_FORMS : OF_LINES);
