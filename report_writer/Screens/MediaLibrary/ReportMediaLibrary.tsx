/*
 * Shows the library as a grid of three columns, with an upload button below it and a menu that
 * leads to the deletion. The entries are gathered from the current document, so they follow its
 * changes. Files picked on the device are handed to the LIBRARY target.
 */
import { useState } from 'react';
import { Theme } from '../../Assets/theme';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { OptionSheet } from '../../Components/media/OptionSheet';
import { useDevicePick } from '../../Components/media/useDevicePick';
import { ReportMedias } from '../../Components/mediaLibrary/ReportMedias';
import { Page } from '../../Components/page/Page';
import { libraryOf } from '../../document/mediaLibrary/entries';
import { LIBRARY } from '../../media/placeNew';
import { useReportNavigation } from '../../navigation/hooks';
import { useGathered } from './useGathered';

/** Every photo and video of the report, and those that were loaded to be placed later. */
export function ReportMediaLibrary() {
  const navigation = useReportNavigation();
  const entries = useGathered(libraryOf);
  const pickGallary = useDevicePick(LIBRARY);
  const [isMenuOpen, setMenuOpen] = useState(false);
  // A tapped entry travels as its key together with the grid's filter, because the preview builds
  // the filtered list from the document by itself and looks up the key there for its starting
  // page. A key that it can't find opens the first page.
  return (
    <Page
      title="Report media library"
      openMenu={() => setMenuOpen(true)}
      footer={
        <PlainColorButton
          name="upload media files"
          icon="MaterialIcons/add"
          iconSize={16}
          onItemClick={pickGallary}
        />
      }
    >
      <ReportMedias
        entries={entries}
        numColumns={3}
        showFailed
        onPress={({ key }, filter) => navigation.navigate('RML_Preview', { filter, entry: key })}
      />
      {isMenuOpen && (
        <OptionSheet
          options={[
            [
              'MaterialIcons/delete-outline',
              'Delete',
              () => navigation.navigate('DeleteRMLMedia'),
              Theme.ERROR_RED,
            ],
          ]}
          onClose={() => setMenuOpen(false)}
        />
      )}
    </Page>
  );
}
