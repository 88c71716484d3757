import { StyleSheet } from 'react-native';
import { Theme } from '../../Assets/theme';
import type { AnyMedia } from '../../document/media/items';
import { IconButton } from '../buttons/IconButton';
import { ImageViewer } from './ImageViewer';
import { nameOfItem } from './mediaTexts';

interface DeleteTileProps {
  item: AnyMedia;
  /** In its grid, for its name. */
  index: number;
  onDelete: () => void;
}

export const DeleteTile = ({ item, index, onDelete }: DeleteTileProps) => (
  <ImageViewer item={item} imageStyle={styles.picture}>
    <IconButton
      icon="MaterialIcons/close"
      label={`Delete ${nameOfItem(item, index)}`}
      size={20}
      color={Theme.White}
      hitSlop={6}
      onPress={onDelete}
      style={styles.remove}
    />
  </ImageViewer>
);

const styles = StyleSheet.create({
  // By its width: a fixed height would cut a tablet's tile to a band that hides an annotation.
  picture: { aspectRatio: 1.45, borderRadius: 4 },
  remove: {
    position: 'absolute',
    top: 5,
    right: 5,
    width: 34,
    height: 34,
    backgroundColor: Theme.MODERATE_BLACK,
  },
});
