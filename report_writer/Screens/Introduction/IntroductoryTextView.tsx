/*
 * Shows a narrative text whose boxes and dropdowns can be filled in, with the media strip below.
 * Dropdown changes are saved at once, while typing is collected in a ref and saved when it ends,
 * when the screen is left or before the full editor opens. Each save goes to the document, and the
 * text shown is read from there again.
 */
import { useIsFocused } from '@react-navigation/native';
import { useRef } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { Theme } from '../../Assets/theme';
import { IntroductoryTextInHTMLView } from '../../Components/HtmlEditor/IntroductoryTextInHTMLView';
import { BreadCrumbs } from '../../Components/lines/BreadCrumbs';
import { MediaStrip } from '../../Components/media/MediaStrip';
import { Page } from '../../Components/page/Page';
import { useSaveOnLeaving } from '../../Components/page/useSaveOnLeaving';
import {
  changeIntroDropdowns,
  introductionOf,
  saveIntroTextBoxes,
} from '../../document/categories/introduction';
import { nextLine } from '../../document/lines/nextLine';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDocument, useEdit } from '../../store/hooks';

/** A narrative category's introductory text: its fields are filled in here, and its photos added. */
export function IntroductoryTextView() {
  const { at } = useParams<'IntroductoryTextView'>();
  const navigation = useReportNavigation();
  const isInFront = useIsFocused();
  const hasKeyboard = useKeyboardHeight() > 0;
  const edit = useEdit('IntroductoryTextView, getFinalContent');
  const { text, dropdowns } = useDocument((report) => introductionOf(report, at));

  /** The page's text before the first unsaved key, and after the last. */
  const typed = useRef<{ before: string; after: string }>(undefined);
  const saveTyped = () => {
    // Both texts are passed, so that the typed values can be set into a stored text that has
    // changed since, instead of replacing it.
    if (typed.current) void edit(saveIntroTextBoxes(at, typed.current.before, typed.current.after));
    // Emptied so that a second call, such as leaving right after the typing ended, saves nothing
    // again and the next key starts a new pair.
    typed.current = undefined;
  };
  useSaveOnLeaving(saveTyped);

  const openEditor = () => {
    // What was typed has to be handed over first, because the editor works on the stored text.
    saveTyped();
    navigation.navigate('IntroductoryText', { at, is_narrative_template: 1 });
  };

  return (
    <Page
      title="Introductory text"
      editIntroductory={openEditor}
      footer={hasKeyboard ? null : <BreadCrumbs at={at} here="Introductory Text" next={nextLine} />}
    >
      <IntroductoryTextInHTMLView
        text={text}
        isInFront={isInFront}
        fields={{ dropdowns, onChange: (change) => void edit(changeIntroDropdowns(at, change)) }}
        onType={(before, after) => {
          // The first "before" is kept and "after" moves on: typing 1 and then 2 leaves the text
          // without either as before, and the one with 12 as after.
          typed.current = { before: typed.current?.before ?? before, after };
        }}
        onTypingEnd={saveTyped}
      />
      <ScrollView style={[styles.media, hasKeyboard && styles.hidden]}>
        <MediaStrip target={{ type: 'introductory_text_media', at }} />
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  media: { flexGrow: 0, maxHeight: '50%', borderTopWidth: 1, borderColor: Theme.LIGHT_GREY_BORDER },
  // Not unmounted: the keyboard may be up for the strip's own caption sheet.
  hidden: { maxHeight: 0 },
});
