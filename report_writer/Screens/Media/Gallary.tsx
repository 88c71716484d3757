/*
 * Shows a target's media in a grid, with buttons to add, a tap to edit, captions and a menu. The
 * route's mode decides how it behaves: with it, the list holds the recent items and the camera
 * button goes back to the screen below; without it, the list is complete and the button gets no
 * handler from here.
 */
import { useState } from 'react';
import { Theme } from '../../Assets/theme';
import { AddMediaButtons } from '../../Components/media/AddMediaButtons';
import { MediaTile } from '../../Components/media/MediaTile';
import { mediaRoutes } from '../../Components/media/mediaRoutes';
import { labelOf, nameOfItem, withCount } from '../../Components/media/mediaTexts';
import { type Option, OptionSheet } from '../../Components/media/OptionSheet';
import { useMediaEdit } from '../../Components/media/useMediaEdit';
import { Page } from '../../Components/page/Page';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { MediaGrid } from './MediaGrid';
import { useListedMedia } from './useListedMedia';

/** All photos and videos of a target, or those that the camera below it has added. */
export function Gallary() {
  const { target, title, mode } = useParams<'Gallary'>();
  const navigation = useReportNavigation();
  const items = useListedMedia(target, mode);
  const { editItem, editCaption, sheets } = useMediaEdit(target);
  const [isMenuOpen, setMenuOpen] = useState(false);

  const routes = mediaRoutes(target);
  // Reordering must stay first: with a mode the menu is cut by slice(1), which leaves the
  // deletion. Reordering works on the whole list and gets no mode, while the deletion takes the
  // mode along and so lists the same items as this grid.
  const options: Option[] = [
    ['MaterialIcons/swap-vert', 'Reorder Media', () => navigation.navigate(routes.reorder, { target })],
    [
      'MaterialIcons/delete-outline',
      'Delete',
      () => navigation.navigate(routes.delete, { target, mode }),
      Theme.ERROR_RED,
    ],
  ];
  return (
    <Page title={withCount(title ?? labelOf(target), items.length)} openMenu={() => setMenuOpen(true)}>
      <MediaGrid
        items={items}
        header={<AddMediaButtons isLarge target={target} onPressCamera={mode && navigation.goBack} />}
        renderCell={(item, index) => (
          <MediaTile
            item={item}
            name={nameOfItem(item, index)}
            aspectRatio={1.45}
            onPress={editItem}
            onCaption={editCaption}
            placeholder="Caption"
          />
        )}
      />
      {isMenuOpen && (
        <OptionSheet options={mode ? options.slice(1) : options} onClose={() => setMenuOpen(false)} />
      )}
      {sheets}
    </Page>
  );
}
