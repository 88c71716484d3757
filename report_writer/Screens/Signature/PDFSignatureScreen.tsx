/*
 * Runs the signing screen with its three tabs: a pad to draw on, a photo and a typed name. Strokes
 * and typed name are held here, not in the tabs, so switching tabs loses neither. ACCEPT checks
 * the open tab, asks before replacing a stored signature and hands the kind of signature to
 * `save`; the mounted pad or font tile provides the picture through the shared `source` ref. The
 * photo tab has no ACCEPT, as the camera screen takes over there.
 */
import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { TagsTabBar } from '../../Components/buttons/TagsTabBar';
import { AddMedia } from '../../Components/media/AddMedia';
import { ConfirmBox } from '../../Components/modals/ConfirmBox';
import { Page } from '../../Components/page/Page';
import { clearSignature, type KindOfSign, signatureAt } from '../../document/forms/signatures';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDocument, useEdit } from '../../store/hooks';
import { KeyboardTab } from './KeyboardTab';
import { SignaturePad } from './SignaturePad';
import { SignaturePreview } from './SignaturePreview';
import type { Drawing } from './strokes';
import { useSigning } from './useSigning';
import { useTypedName } from './useTypedName';

/**
 * Maps each tab's caption to the kind stored with a signature. The order of the keys is also the
 * order of the tabs.
 */
const KINDS = { Touchpad: 'touchPad', Photo: 'photo', Keyboard: 'keyboard' } satisfies Record<
  string,
  KindOfSign
>;
type Tab = keyof typeof KINDS;
const TABS = Object.keys(KINDS) as Tab[];

const CLEAR_QUESTION = 'Are you sure you want to clear the signature?';

/** Takes a signature that is drawn, photographed or typed. */
export function PDFSignatureScreen() {
  const { target } = useParams<'PDFSignatureScreen'>();
  const navigation = useReportNavigation();
  const edit = useEdit('PDFSignatureScreen, clearSignature');
  const signature = useDocument((report) => signatureAt(report, target));
  // Opens on the tab that made the stored signature, or on the pad. This is the initial value
  // only: a signature that arrives later does not switch the tab.
  const [tab, setTab] = useState(TABS.find((each) => KINDS[each] === signature?.typeOfSign) ?? 'Touchpad');
  const [drawing, setDrawing] = useState<Drawing>();
  const [question, setQuestion] = useState<'replace' | 'clear'>();
  const typed = useTypedName();
  const { source, isSaving, save, leave } = useSigning(target);
  // The camera closes this screen too, once it has taken a signature.
  const isFocused = useIsFocused();
  // Strokes and name count as unsaved whichever tab is open, but a chosen font without a name does
  // not.
  useAskBeforeLoss((drawing !== undefined || typed.name !== '') && isFocused && !isSaving);
  // The stored signature as far as the open tab can show it: a typed one is not offered on the
  // pad.
  const stored = signature?.typeOfSign === KINDS[tab] ? signature : undefined;

  const changeSignTab = (next: Tab) => {
    // The picture is captured from the open tab, so changing it during a save could unmount the
    // source.
    if (!isSaving) setTab(next);
  };
  const accept = () => {
    // With nothing entered, ACCEPT just leaves and a stored signature stays. A chosen font counts
    // as input even when the name is blank, so that case goes on to the next check and prompts the
    // user.
    if (!(tab === 'Touchpad' ? drawing : typed.name || typed.font)) leave();
    else if (tab === 'Keyboard' && !(typed.showsFonts && typed.font)) typed.askForStyle();
    else if (signature) setQuestion('replace');
    else save(KINDS[tab]);
  };
  const hideAlert = () => setQuestion(undefined);

  return (
    <Page
      title="Add signature"
      top={<TagsTabBar tabs={TABS} open={tab} onOpen={changeSignTab} />}
      bodyStyle={isSaving && styles.locked}
    >
      {tab === 'Touchpad' && (
        <>
          <PlainText style={styles.hint}>Draw your signature into the box below.</PlainText>
          <SignaturePad
            ref={source}
            drawing={drawing}
            onDraw={setDrawing}
            onClear={() => drawing && setQuestion('clear')}
            stored={drawing ? undefined : stored}
          />
        </>
      )}
      {tab === 'Keyboard' && <KeyboardTab ref={source} typed={typed} isUpdate={stored !== undefined} />}
      {tab !== 'Photo' ? (
        <PlainColorButton name="ACCEPT" loading={isSaving} onItemClick={accept} />
      ) : stored ? (
        <SignaturePreview
          signature={stored}
          question={CLEAR_QUESTION}
          onClear={() => edit(clearSignature(target, {}))}
        />
      ) : (
        <AddMedia onItemClick={() => navigation.navigate('PDFCamera', { target })} customStyle={styles.add} />
      )}
      {question === 'replace' && (
        <ConfirmBox
          title="Warning"
          text="Are you sure you want to replace the current signature ?"
          action="Replace"
          onClose={hideAlert}
          onConfirm={() => save(KINDS[tab])}
        />
      )}
      {question === 'clear' && (
        <ConfirmBox
          title="Warning"
          text={CLEAR_QUESTION}
          action="Clear"
          onClose={hideAlert}
          onConfirm={() => setDrawing(undefined)}
        />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  locked: { pointerEvents: 'none' },
  hint: { marginHorizontal: 15, marginVertical: 12, fontSize: 16, color: Theme.BLACK },
  add: { margin: 15 },
});
