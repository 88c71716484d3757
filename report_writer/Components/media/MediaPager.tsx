/*
 * Shows media one page at a time in a horizontal list and keeps one page number for swipes,
 * buttons and arrow keys. A swipe reports its offset through `note`, while buttons and keys go
 * through `turn`, which sets the page and then scrolls the list to it. The page number decides
 * which `MediaPage` is current, and only that one may play a video or report a missing file.
 */
import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { FlatList, type KeyDownEvent, Platform, StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { notices } from '@/platform/notices';
import { Fonts, Theme } from '../../Assets/theme';
import { type AnyMedia, isVideo } from '../../document/media/items';
import { IconButton } from '../buttons/IconButton';
import { ImageViewer } from './ImageViewer';
import { useMediaUrl } from './useMediaUrl';
import { VideoPlayer } from './VideoPlayer';

interface MediaPagerProps {
  items: readonly AnyMedia[];
  /** The page that shows first. */
  index: number;
}

/**
 * The step for each key that turns a page. Other keys find nothing here and keep their normal
 * effect.
 */
const ARROWS: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1 };

/** Photos and videos on black, one a page: turned by a swipe, by its buttons and by the arrow keys. */
export function MediaPager({ items, index }: MediaPagerProps) {
  const frame = useRef<ComponentRef<typeof View>>(null);
  const list = useRef<FlatList<AnyMedia>>(null);
  // Stays at zero until the first layout. The list waits for a width, because its page offsets and
  // its first position are computed from it.
  const [size, setSize] = useState({ width: 0, height: 0 });
  const [turnedTo, setTurnedTo] = useState(index);
  const isPage = (itemIndex: number) => itemIndex >= 0 && itemIndex < items.length;
  // Follows the list when items go away: on page 4 of five items, a cut to three gives page 2.
  // With no items it is -1, so no list is drawn and the badge reads "0/0".
  const page = Math.min(turnedTo, items.length - 1);
  const { width } = size;

  // Key events reach `onKeyDown` only while the focus is inside the frame, so on the web it takes
  // the focus as it opens.
  useEffect(() => {
    if (Platform.OS === 'web') frame.current?.focus();
  }, []);

  // Runs on each scroll event. It skips the page already shown, and it ignores positions past
  // either end, which a bouncing list can report.
  const note = (itemIndex: number) => {
    if (itemIndex === page || !isPage(itemIndex)) return;
    setTurnedTo(itemIndex);
  };
  // The page is set before the scroll, so the scroll event that follows finds it unchanged. With a
  // width of 400, going from page 2 to page 3 scrolls to offset 1200, which `note` reads as 3
  // again.
  const turn = (by: number) => {
    if (!isPage(page + by)) return;
    note(page + by);
    list.current?.scrollToOffset({ offset: (page + by) * width, animated: false });
    // The pressed button may be switched off now, and would swallow the keys.
    if (Platform.OS === 'web' && !isPage(page + 2 * by)) frame.current?.focus();
  };
  const onKeyDown = (event: KeyDownEvent) => {
    const by = ARROWS[event.nativeEvent.key];
    if (!by) return;
    event.preventDefault();
    turn(by);
  };

  // Rounding turns the page at the halfway point: with a width of 400, offset 190 is still page 0
  // and offset 210 is page 1. `extraData` has the page and the height in it because the rows read
  // both, and the list would not redraw them for a change it cannot see in `items`.
  return (
    <View ref={frame} tabIndex={-1} onKeyDown={onKeyDown} style={styles.frame}>
      <View style={styles.fill} onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}>
        {width > 0 && page >= 0 && (
          <FlatList
            // After a rotation the offset would lie between two pages.
            key={width}
            ref={list}
            data={items}
            extraData={`${page} ${size.height}`}
            horizontal
            pagingEnabled
            tabIndex={0}
            showsHorizontalScrollIndicator={false}
            initialScrollIndex={page}
            initialNumToRender={2}
            maxToRenderPerBatch={2}
            windowSize={5}
            getItemLayout={(_, itemIndex) => ({ length: width, offset: width * itemIndex, index: itemIndex })}
            keyExtractor={(item, itemIndex) => `${item.id ?? item.uuid} ${itemIndex}`}
            scrollEventThrottle={16}
            onScroll={({ nativeEvent }) => note(Math.round(nativeEvent.contentOffset.x / width))}
            renderItem={({ item, index: itemIndex }) => (
              <View aria-hidden={itemIndex !== page} style={{ width, height: size.height }}>
                <MediaPage item={item} isCurrent={itemIndex === page} />
              </View>
            )}
          />
        )}
      </View>
      <View style={styles.bar}>
        <IconButton
          icon="MaterialIcons/chevron-left"
          label="Previous"
          size={32}
          color={Theme.White}
          disabled={!isPage(page - 1)}
          onPress={() => turn(-1)}
        />
        <PlainText aria-live="polite" style={styles.badge}>{`${page + 1}/${items.length}`}</PlainText>
        <IconButton
          icon="MaterialIcons/chevron-right"
          label="Next"
          size={32}
          color={Theme.White}
          disabled={!isPage(page + 1)}
          onPress={() => turn(1)}
        />
      </View>
    </View>
  );
}

const sayNotFound = () => notices.toast('File Not found', 'long');

interface MediaPageProps {
  item: AnyMedia;
  /** In sight, and not only mounted beside the page that is. */
  isCurrent: boolean;
  startsPlaying?: boolean;
}

/**
 * Draws a video's thumbnail until the page is current and its address is known, then swaps in the
 * player. Photos stay with `ImageViewer` throughout.
 */
export function MediaPage({ item, isCurrent, startsPlaying }: MediaPageProps) {
  const url = useMediaUrl(item, 'full');
  // Neighbouring pages are mounted early, so a missing file is reported only once its page is in
  // sight. An undefined address is still being looked up and says nothing.
  useEffect(() => {
    if (isCurrent && url === null) sayNotFound();
  }, [isCurrent, url]);
  // Only the page in sight has a player, so turning the page ends the sound.
  if (isVideo(item) && isCurrent && url)
    return <VideoPlayer url={url} startsPlaying={startsPlaying} onError={sayNotFound} />;
  return <ImageViewer item={item} isFullSize resizeMode="contain" imageStyle={styles.fill} />;
}

const styles = StyleSheet.create({
  frame: { flex: 1, backgroundColor: '#000000', outlineWidth: 0, outlineStyle: 'solid' },
  fill: { flex: 1 },
  bar: { paddingVertical: 10, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 20 },
  badge: {
    minWidth: 64,
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderRadius: 16,
    overflow: 'hidden',
    fontFamily: Fonts.SemiBold,
    fontSize: 14,
    textAlign: 'center',
    color: Theme.White,
    backgroundColor: Theme.MODERATE_BLACK,
  },
});
