/*
 * Provides the covers that block the screen during slow work, all built on one box with a spinner.
 * `AddingMedia` follows the store and comes and goes by itself, while the other two show for as
 * long as their owner draws them. Those two sit in an `Overlay`; `AddingMedia` does not, so it
 * covers only the parent it is placed in.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { Overlay } from '@/components/overlays/Overlay';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { useReportState } from '../../store/hooks';
import { BorderLessButton } from '../buttons/buttons';
import { useCountAsOpenSheet } from '../modals/openSheets';

function WaitCover({ title, text, children }: { title: string; text?: string; children?: ReactNode }) {
  // Runs for as long as a cover is mounted, so a cover should be drawn only while the wait lasts,
  // not kept mounted and hidden.
  useCountAsOpenSheet();
  return (
    <View style={[StyleSheet.absoluteFill, styles.cover]}>
      <View role="status" style={styles.box}>
        <Spinner aria-hidden size="large" color={Theme.SECONDARY_BLUE} />
        <PlainText style={styles.title}>{title}</PlainText>
        {text ? <PlainText style={styles.text}>{text}</PlainText> : null}
        {children}
      </View>
    </View>
  );
}

/** Lies over whatever screen is open while picked files are stored. */
export function AddingMedia() {
  // Holds either a flag or a progress text. True gives the plain title, "2/5" gives "Adding Media
  // - 2/5", and false draws nothing.
  const adding = useReportState((state) => state.MediaReducer.mediaAdding);
  const progress = typeof adding === 'string' ? ` - ${adding}` : '';
  return adding ? <WaitCover title={`Adding Media${progress}`} text="Please wait..." /> : null;
}

/** Covers the whole screen, and has no way out. */
export const ModalPageLoader = () => (
  <Overlay visible aria-label="Please Wait...">
    <WaitCover title="Please Wait..." />
  </Overlay>
);

/** The back key does nothing; "Cancel" is the way out of a download that has stalled. */
export const EditorLoading = ({ onCancel }: { onCancel: () => void }) => (
  <Overlay visible aria-label="Downloading">
    <WaitCover title="Please wait" text="Downloading">
      <BorderLessButton name="Cancel" onItemClick={onCancel} customStyle={styles.cancel} />
    </WaitCover>
  </Overlay>
);

/**
 * The 66 added to the cover's colour is a hex alpha of 102 out of 255, or 40 percent. It works
 * only while `Theme.BLACK` is a six-digit hex colour.
 */
const styles = StyleSheet.create({
  cover: { alignItems: 'center', justifyContent: 'center', backgroundColor: `${Theme.BLACK}66` },
  box: {
    minWidth: 190,
    padding: 24,
    alignItems: 'center',
    gap: 6,
    borderRadius: 14,
    backgroundColor: Theme.White,
  },
  title: { marginTop: 8, fontFamily: Fonts.SemiBold, fontSize: 18, color: Theme.BLACK },
  text: { fontSize: 15, color: Theme.DISABLED },
  cancel: { margin: 0, marginBottom: -12 },
});
