import { memo } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import type { MediaItem } from '../../document/types';
import { Touchable } from '../buttons/Touchable';
import { ImageViewer } from './ImageViewer';

interface MediaTileProps {
  item: MediaItem;
  /** For screen readers. */
  name: string;
  /** The picture's width over its height. A fixed height would cut a tablet's wide tile to a band. */
  aspectRatio: number;
  onPress?: (item: MediaItem) => void;
  /** With it the tile is a card with a caption row. */
  onCaption?: (item: MediaItem) => void;
  /** Stands in the caption row of an item that has none. */
  placeholder: string;
  style?: StyleProp<ViewStyle>;
}

export const MediaTile = memo(function MediaTile(props: MediaTileProps) {
  const { item, name, aspectRatio, onPress, onCaption, placeholder, style } = props;
  const picture = <ImageViewer item={item} imageStyle={{ aspectRatio }} />;
  return (
    <View style={[styles.tile, onCaption && styles.card, style]}>
      {onPress ? (
        <Touchable aria-label={name} onPress={() => onPress(item)}>
          {picture}
        </Touchable>
      ) : (
        <View accessible role="img" aria-label={name}>
          {picture}
        </View>
      )}
      {onCaption && (
        <Touchable
          aria-label={`Caption of ${name}: ${item.description || placeholder}`}
          onPress={() => onCaption(item)}
          style={styles.caption}
        >
          {!item.description && <Icon name="MaterialIcons/add-circle" size={18} color={Theme.MILD_GREY} />}
          <PlainText numberOfLines={2} style={[styles.text, !item.description && styles.placeholder]}>
            {item.description || placeholder}
          </PlainText>
        </Touchable>
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  tile: { borderRadius: 4, overflow: 'hidden' },
  card: { borderWidth: 1, borderColor: Theme.border_color },
  caption: { height: 46, paddingHorizontal: 8, flexDirection: 'row', alignItems: 'center', gap: 5 },
  text: { flex: 1, fontSize: 13, lineHeight: 17, color: Theme.BLACK },
  placeholder: { color: Theme.DISABLED },
});
