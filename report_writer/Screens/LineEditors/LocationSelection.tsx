/*
 * Sets the location text of a line or a comment, either typed freely or joined from words tapped
 * in the template's columns. Two states run side by side: the text that SAVE would write, and the
 * tapped words that decide the highlighting. Tapping a word or clearing the field sets both, while
 * typing sets only the text. The screen also leads to the editor of the word list itself.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { toggled } from '@/foundation/lists';
import { Fonts, Theme } from '../../Assets/theme';
import { useSaveAndLeave } from '../../Components/actions/useSaveAndLeave';
import { LinkButton } from '../../Components/buttons/LinkButton';
import { Touchable } from '../../Components/buttons/Touchable';
import { TextBoxWithLabel } from '../../Components/inputs/TextBoxWithLabel';
import { CustomModal } from '../../Components/modals/CustomModal';
import { findControl, findTemplate } from '../../document/find';
import { LOCATION, setLocation } from '../../document/lines/answers';
import { textOf } from '../../document/lines/comments';
import { locationColumns } from '../../document/lines/locations';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { EditorFrame } from './EditorFrame';

/** The location of a line or a comment: typed, or put together from the template's words. */
export function LocationSelection() {
  const { at } = useParams<'LocationSelection'>();
  const navigation = useReportNavigation();
  const control = useDocument((report) => findControl(report, at, LOCATION));
  const columns = locationColumns(useDocument((report) => findTemplate(report, at)?.location_data));
  // Undefined until the user types, picks or clears; an empty string means that the field was
  // emptied and is saved as such.
  const [typed, setTyped] = useState<string>();
  const { save, isSaving } = useSaveAndLeave('LocationSelection, saveLocationData', typed !== undefined);
  // Starts empty even when a location is stored, since the stored text is not split back into
  // words. No word is highlighted at first.
  const [picked, setPicked] = useState<string[]>([]);
  // The word shown in full after a long press, because the tiles cut their text to one line.
  const [shownWhole, showWhole] = useState<string>();
  // The ?? matters here: after clearing, the typed text is '' and must not fall back to the stored
  // one.
  const text = typed ?? textOf(control);

  // The picked words replace whatever the field held.
  const pick = (words: string[]) => {
    setPicked(words);
    // With North and Roof picked the field reads "North, Roof". An empty list gives '', which
    // still counts as input.
    setTyped(words.join(', '));
  };
  // Words are tracked by their text and not by their key, so a word that stands in two columns is
  // highlighted in both and toggled as one.
  const toggle = (word: string) => pick(toggled(picked, word));

  return (
    <EditorFrame
      title={control?.prompt || 'Location'}
      description="Select descriptions or type custom text."
      button={{
        loading: isSaving,
        // An untouched field makes no edit at all, so SAVE can't overwrite a location that someone
        // else entered meanwhile.
        onPress: () => save(typed === undefined ? undefined : setLocation(at, typed)),
      }}
    >
      <TextBoxWithLabel
        label="Location"
        placeholder="Select location"
        value={text}
        onChangeText={setTyped}
        onClear={() => pick([])}
      />
      <View style={styles.columns}>
        {columns.map((words, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: always the same three columns
          <View key={index} style={styles.column}>
            {words.map(({ key, entry: { value } }) => (
              <Touchable
                key={key}
                role="checkbox"
                aria-label={value}
                aria-checked={picked.includes(value)}
                onPress={() => toggle(value)}
                onLongPress={() => showWhole(value)}
                style={[styles.word, picked.includes(value) && styles.picked]}
              >
                <PlainText numberOfLines={1} style={styles.name}>
                  {value}
                </PlainText>
              </Touchable>
            ))}
          </View>
        ))}
      </View>
      <LinkButton
        name="Edit global location list"
        icon="MaterialIcons/edit"
        onPress={() => navigation.navigate('LocationEdit', { at })}
        style={styles.edit}
      />
      <CustomModal
        isVisible={shownWhole !== undefined}
        isBottomSheet={false}
        aria-label={shownWhole}
        onClose={() => showWhole(undefined)}
      >
        <PlainText style={styles.whole}>{shownWhole}</PlainText>
      </CustomModal>
    </EditorFrame>
  );
}

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', gap: 8 },
  column: { flex: 1, gap: 8 },
  word: {
    height: 44,
    paddingHorizontal: 6,
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Theme.LIGHT_GREY,
  },
  picked: { borderColor: Theme.SECONDARY_BLUE, backgroundColor: Theme.LIGHT_BLUE },
  name: { fontFamily: Fonts.SemiBold, fontSize: 14, textAlign: 'center', color: Theme.BLACK },
  edit: { alignSelf: 'flex-start', marginTop: 12, paddingHorizontal: 0 },
  whole: {
    marginHorizontal: 24,
    marginBottom: 40,
    fontFamily: Fonts.SemiBold,
    fontSize: 20,
    textAlign: 'center',
    color: Theme.BLACK,
  },
});
