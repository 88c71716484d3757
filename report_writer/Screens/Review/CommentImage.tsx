import { useWindowDimensions } from 'react-native';
import { ImageViewer } from '../../Components/media/ImageViewer';
import type { MediaItem } from '../../document/types';

export const IMAGES_IN_A_ROW = 4;

/** A thumbnail of the review lists. It keeps its shape on a tablet. */
export function CommentImage({ data }: { data: MediaItem }) {
  const width = (useWindowDimensions().width - 76) / IMAGES_IN_A_ROW;
  const height = Math.max(55, Math.round(width * 0.7));
  return <ImageViewer item={data} imageStyle={{ width, height, margin: 5, borderRadius: 4 }} />;
}
