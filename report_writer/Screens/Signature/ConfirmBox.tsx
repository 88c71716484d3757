/*
 * Draws a warning with two answers over a dimmed screen. Whether it shows is up to the parent,
 * which mounts it and must unmount it when `hideAlert` is called. Cancel and the overlay's back
 * action both end in `hideAlert` alone, while the other button also runs `onPress`.
 */
import { StyleSheet, View } from 'react-native';
import { Overlay } from '@/components/overlays/Overlay';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { BorderLessButton } from '../../Components/buttons/buttons';
import { useCountAsOpenSheet } from '../../Components/modals/openSheets';

interface ConfirmBoxProps {
  /** The question. */
  title: string;
  /** The button that says yes. */
  btn2Title: string;
  /** Called after either answer. */
  hideAlert: () => void;
  /**
   * Runs on yes only, after `hideAlert`.
   */
  onPress: () => void;
}

/** Mount it while it shows. */
export function ConfirmBox({ title, btn2Title, hideAlert, onPress }: ConfirmBoxProps) {
  // Tied to mounting, not to a visible flag, so keeping the box mounted while hidden would still
  // count it as open.
  useCountAsOpenSheet();
  const confirm = () => {
    // Closes first, so that whatever `onPress` opens or sets is not undone by the closing.
    hideAlert();
    onPress();
  };
  return (
    <Overlay visible onBack={hideAlert} aria-label="Warning">
      <View style={styles.veil}>
        <View style={styles.box}>
          <PlainText role="heading" style={styles.heading}>
            Warning
          </PlainText>
          <PlainText style={styles.question}>{title}</PlainText>
          <View style={styles.buttons}>
            <BorderLessButton name="Cancel" onItemClick={hideAlert} customStyle={styles.button} />
            <BorderLessButton name={btn2Title} onItemClick={confirm} customStyle={styles.button} />
          </View>
        </View>
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  veil: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  box: {
    width: '90%',
    padding: 20,
    paddingBottom: 8,
    gap: 10,
    borderRadius: 6,
    backgroundColor: Theme.White,
  },
  heading: { fontFamily: Fonts.SemiBold, fontSize: 20, color: Theme.BLACK },
  question: { fontSize: 16, color: Theme.BLACK },
  buttons: { marginRight: -10, flexDirection: 'row', justifyContent: 'flex-end' },
  button: { margin: 0 },
});
