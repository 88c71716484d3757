/*
 * Lays out a heading, the buttons for adding media and a scrolling row of tiles for one media
 * target. The items and the look come from the report through `stripRules`, so the strip follows
 * changes to the document. Taps on a tile or its caption go to `useMediaEdit`, whose popups are
 * drawn at the end as `sheets`. The heading and "See All" both open the gallery.
 */
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { mediaOf } from '../../document/media/items';
import type { MediaTarget } from '../../document/media/targets';
import { useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { Touchable } from '../buttons/Touchable';
import { AddMediaButtons } from './AddMediaButtons';
import { MediaTile } from './MediaTile';
import { mediaRoutes } from './mediaRoutes';
import { nameOfItem } from './mediaTexts';
import { shownInStrip, stripLook } from './stripRules';
import { useMediaEdit } from './useMediaEdit';

/** The photos and videos of a line, comment, introduction or form element, with the ways to add and edit them. */
export function MediaStrip({ target, style }: { target: MediaTarget; style?: StyleProp<ViewStyle> }) {
  const navigation = useReportNavigation();
  // The shortened list is for the tiles alone. The count in the heading comes from `stripLook`,
  // which counts the full list.
  const items = useDocument((report) => shownInStrip(mediaOf(report, target)));
  const look = useDocument((report) => stripLook(report, target));
  // The two handlers only set state inside the hook. Without `sheets` in the tree, a tap on a
  // caption would show nothing.
  const { editItem, editCaption, sheets } = useMediaEdit(target);
  // The gallery gets the bare prompt as its title, without the count that the strip's heading may
  // carry. The route's name depends on whether the target is a form.
  const openGallery = () => navigation.navigate(mediaRoutes(target).gallery, { target, title: look.prompt });
  // Leaving out a handler changes the tile: without `onPress` it is a plain image for screen
  // readers, and without `onCaption` it has no caption row. The row of tiles is drawn for "See
  // All" even when `items` is empty, since a form counts its stored media for that button.
  return (
    <View role="group" aria-label={look.prompt} style={[styles.strip, style]}>
      <Touchable aria-label={`Open ${look.heading}`} onPress={openGallery} style={styles.header}>
        <PlainText numberOfLines={2} style={styles.heading}>
          {look.heading}
        </PlainText>
        <Icon name="MaterialIcons/chevron-right" size={26} color={Theme.MIDGREY} />
      </Touchable>
      <AddMediaButtons target={target} />
      {(items.length > 0 || look.hasSeeAll) && (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
          {items.map((item, index) => (
            <MediaTile
              key={item.id}
              item={item}
              name={nameOfItem(item, index)}
              onPress={look.isEditable ? editItem : undefined}
              onCaption={look.hasCaptions ? editCaption : undefined}
              placeholder="Add caption"
              aspectRatio={look.hasCaptions ? 135 / 110 : 128 / 90}
              style={look.hasCaptions ? styles.card : styles.thumbnail}
            />
          ))}
          {look.hasSeeAll && (
            <Touchable onPress={openGallery} style={styles.seeAll}>
              <View style={styles.badge}>
                <Icon name="MaterialIcons/arrow-forward" size={20} color={Theme.SECONDARY_BLUE} />
              </View>
              <PlainText style={styles.seeAllText}>See All</PlainText>
            </Touchable>
          )}
        </ScrollView>
      )}
      {sheets}
    </View>
  );
}

/**
 * A card is 137 wide because its border takes 1 on each side: that leaves 135 for the picture,
 * which the 135 / 110 ratio makes 110 high. A thumbnail has no border, so 128 wide at 128 / 90
 * comes out 90 high.
 */
const styles = StyleSheet.create({
  strip: { paddingBottom: 4 },
  header: { minHeight: 44, paddingLeft: 16, paddingRight: 8, flexDirection: 'row', alignItems: 'center' },
  heading: { flex: 1, fontFamily: Fonts.SemiBold, fontSize: 18, color: Theme.BLACK },
  row: { paddingHorizontal: 16, paddingVertical: 6, gap: 10 },
  thumbnail: { width: 128 },
  card: { width: 137 },
  seeAll: { width: 90, minHeight: 90, alignItems: 'center', justifyContent: 'center', gap: 6 },
  badge: { padding: 8, borderRadius: 18, backgroundColor: Theme.LIGHT_BLUE },
  seeAllText: { fontFamily: Fonts.SemiBold, fontSize: 14, color: Theme.SECONDARY_BLUE },
});
