/*
 * Draws one media item as a still picture in a box, with marks and any children laid over it.
 * `useMediaUrl` supplies the address, and the box then shows the picture, an icon for a missing
 * photo, or nothing while the address is still being looked up. A video shows its thumbnail under
 * a play icon and is not played here.
 */
import { memo, type ReactNode, useState } from 'react';
import { Image, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { Theme } from '../../Assets/theme';
import { type AnyMedia, isVideo } from '../../document/media/items';
import { useIsOnline } from '../../store/hooks';
import { useMediaUrl } from './useMediaUrl';

interface ImageViewerProps {
  item: AnyMedia;
  /** Gives the box its size. */
  imageStyle?: StyleProp<ViewStyle>;
  resizeMode?: 'cover' | 'contain';
  /** The photo itself in place of its thumbnail, for previews. */
  isFullSize?: boolean;
  isSelected?: boolean;
  hasFailedUpload?: boolean;
  /** Lies over the picture. */
  children?: ReactNode;
}

/** One photo or video as a picture, from the device where it can be. */
export const ImageViewer = memo(function ImageViewer({
  item,
  imageStyle,
  resizeMode = 'cover',
  isFullSize = false,
  isSelected = false,
  hasFailedUpload = false,
  children,
}: ImageViewerProps) {
  const isMoving = isVideo(item);
  // A video asks for its thumbnail even with `isFullSize`, because `Image` cannot draw a video
  // file.
  const uri = useMediaUrl(item, isFullSize && !isMoving ? 'full' : 'thumbnail');
  // A picture that failed offline gets another try in online mode.
  const attempt = `${useIsOnline()} ${uri}`;
  // Holds the attempt that failed instead of a flag, so a new address or a change of connection
  // clears the failure without an effect. After "false a.jpg" fails, going online makes the
  // attempt "true a.jpg", which no longer matches, and the image mounts again.
  const [failed, setFailed] = useState<string>();
  // An undefined `uri` is still being looked up and does not count as missing, so the icon for a
  // missing photo does not flash up first.
  const isMissing = uri === null || failed === attempt;
  return (
    <View style={[styles.box, resizeMode === 'cover' && styles.ground, imageStyle]}>
      {uri && !isMissing && (
        <Image
          source={{ uri }}
          resizeMode={resizeMode}
          onError={() => setFailed(attempt)}
          style={StyleSheet.absoluteFill}
        />
      )}
      {isMoving ? (
        <Icon
          name="Ionicons/play-circle-outline"
          size={30}
          color={Theme.LIGHT_GREY_BORDER}
          style={styles.play}
        />
      ) : (
        isMissing && <Icon name="MaterialCommunityIcons/image-off-outline" color={Theme.MILD_GREY} />
      )}
      {isSelected && (
        <View style={styles.mark}>
          <Icon name="MaterialIcons/check-circle" size={15} color={Theme.SECONDARY_BLUE} />
        </View>
      )}
      {hasFailedUpload && (
        <View accessible role="img" aria-label="Upload failed" style={styles.mark}>
          <Icon name="MaterialCommunityIcons/alert-outline" size={18} color={Theme.ERROR_RED} />
        </View>
      )}
      {children}
    </View>
  );
});

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  ground: { backgroundColor: Theme.ICON_BACKGROUND_GREY },
  play: { borderRadius: 15, overflow: 'hidden', backgroundColor: Theme.LIGHT_TRANSPARENT },
  mark: {
    position: 'absolute',
    top: 5,
    right: 5,
    padding: 3,
    borderRadius: 12,
    backgroundColor: 'rgba(255, 255, 255, 0.9)',
  },
});
