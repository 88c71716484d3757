/*
 * Shows what is recorded on the line itself, apart from its comments. The line's input controls
 * are read once and split by type, and each part draws one of them: options, media, location,
 * information and nameplate. Apart from the option sections, which save in place, the parts show
 * stored values and open another screen to change them, passing `at` so that it addresses the same
 * line. Stored changes come back through `useDocument`.
 */
import { memo } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { WebPage } from '@/platform/WebPage';
import { Theme } from '../../Assets/theme';
import { Touchable } from '../../Components/buttons/Touchable';
import { ImpactFont } from '../../Components/HtmlEditor/editorFontFaces';
import { AddMedia } from '../../Components/media/AddMedia';
import { ImageViewer } from '../../Components/media/ImageViewer';
import { MediaStrip } from '../../Components/media/MediaStrip';
import { controlIn, findLine, findTemplate, isDeleted, type Place } from '../../document/find';
import { textOf } from '../../document/lines/comments';
import { additionalInputs, isDisabled } from '../../document/lines/lineCard';
import type { NameplateData } from '../../document/types';
import { useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { OptionSection } from './OptionSection';
import { Answer, ItemWithDescription, NO_LOCATION, Section } from './rows';

/** The line's own answers. */
export const DetailsTab = memo(function DetailsTab({ at }: { at: Place }) {
  const navigation = useReportNavigation();
  // Undefined when the line isn't found. The lookups below take it in that form too.
  const controls = useDocument((report) => findLine(report, at)?.line_input_controls);
  // Compared with the exact number 1, so a template that lacks the field, or isn't found, still
  // offers the location.
  const hasLocations = useDocument((report) => findTemplate(report, at)?.is_hip_template !== 1);
  // The names on the left and the types in the list are matched by position. Swapping "Media" and
  // "Location" on one side only would hand the location control to the media section and the
  // reverse. A new type has to be added at the same position in both.
  const [description, media, location, information, nameplate] = [
    'Description',
    'Media',
    'Location',
    'Information',
    'Nameplate',
  ].map((type) => controlIn(controls, { type }));
  return (
    <ScrollView keyboardShouldPersistTaps="handled">
      {!isDisabled(description) && <OptionSection at={at} control={description} />}
      {additionalInputs(controls).map((control) => (
        <OptionSection key={control.uuid} at={at} control={control} />
      ))}
      {!isDisabled(media) && (
        <Section>
          <MediaStrip target={{ type: 'details', at }} />
        </Section>
      )}
      {hasLocations && !isDisabled(location) && (
        <Section>
          <ItemWithDescription
            title={location?.prompt ?? 'Location'}
            onPressItem={() => navigation.navigate('LocationSelection', { at })}
          >
            <Answer text={textOf(location)} hint={NO_LOCATION} />
          </ItemWithDescription>
        </Section>
      )}
      {!isDisabled(information) && <Information at={at} html={textOf(information).trim()} />}
      <Nameplate at={at} plate={nameplate?.data as NameplateData | null | undefined} />
    </ScrollView>
  );
});

/**
 * Wraps the stored HTML in a page for the small preview. The tags go in as they are, so formatting
 * shows. Lines are 20px high and the box in `styles.preview` is 60px, so plain paragraphs show
 * three lines, and `overflow: hidden` cuts off the rest. The zero margins matter here: default
 * margins on the body and paragraphs would use up part of those 60px. The viewport tag makes the
 * page as wide as its box instead of a scaled-down wide page.
 */
const previewOf = (html: string) =>
  `<head><style>${ImpactFont}
  body { margin: 0; overflow: hidden; font: 16px/20px sans-serif; color: ${Theme.BLACK} }
  p { margin: 0 }</style><meta name="viewport" content="width=device-width, initial-scale=1"></head>
  <body>${html}</body></html>`;

/**
 * `html` arrives trimmed, so a text of spaces alone counts as empty and shows the hint, not a
 * blank preview. The preview stands outside the pressable title, which is what opens the editor.
 */
function Information({ at, html }: { at: Place; html: string }) {
  const navigation = useReportNavigation();
  return (
    <Section>
      <ItemWithDescription
        title="Information"
        onPressItem={() => navigation.navigate('InformationEditor', { at })}
      >
        {!html && <Answer hint="Add extra information about the line." />}
      </ItemWithDescription>
      {html ? (
        // The HTML can come from outside: it runs no scripts, and its links take no touches.
        <View style={styles.preview}>
          <WebPage title="Information" html={previewOf(html)} />
        </View>
      ) : null}
    </Section>
  );
}

/**
 * Drawn without a look at `isDisabled`, so it also stands on a line that has no nameplate control
 * yet, with hints and an add tile. `plate` is undefined in that case.
 */
function Nameplate({ at, plate }: { at: Place; plate: NameplateData | null | undefined }) {
  const navigation = useReportNavigation();
  // Destructuring null would throw, so null and undefined data both become an empty object and all
  // three values are then undefined.
  const { modelNumber, serialNumber, image } = plate ?? {};
  // Adding and replacing use the same target. The existing photo is shown only if it has an id and
  // isn't deleted. Otherwise the add tile takes its place.
  const openCamera = () => navigation.navigate('Media', { target: { type: 'nameplate', at } });
  return (
    <View role="group" aria-label="Nameplate" style={styles.nameplate}>
      <ItemWithDescription title="Nameplate" onPressItem={() => navigation.navigate('Nameplate', { at })}>
        {!modelNumber && !serialNumber && <Answer hint="Add a model and serial number." />}
        {modelNumber ? <Answer text={`Model number: ${modelNumber}`} /> : null}
        {serialNumber ? <Answer text={`Serial number: ${serialNumber}`} /> : null}
      </ItemWithDescription>
      {image?.id && !isDeleted(image) ? (
        <Touchable aria-label="Replace the nameplate's photo" onPress={openCamera} style={styles.tile}>
          <ImageViewer item={image} resizeMode="contain" imageStyle={styles.picture}>
            <Icon name="MaterialIcons/edit" size={16} color={Theme.SECONDARY_BLUE} style={styles.pencil} />
          </ImageViewer>
        </Touchable>
      ) : (
        <AddMedia onItemClick={openCamera} customStyle={styles.tile} />
      )}
    </View>
  );
}

/**
 * The preview's height goes with the 20px lines in `previewOf`: changing one alone would cut a
 * line of text in half.
 */
const styles = StyleSheet.create({
  preview: { height: 60, marginHorizontal: 16, pointerEvents: 'none' },
  nameplate: { paddingTop: 4, paddingBottom: 24 },
  tile: { alignSelf: 'flex-start', marginTop: 12, marginLeft: 16 },
  picture: { width: 128, height: 90, borderRadius: 4, backgroundColor: Theme.ICON_BACKGROUND_GREY },
  pencil: {
    position: 'absolute',
    top: 4,
    right: 4,
    padding: 4,
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: Theme.White,
  },
});
