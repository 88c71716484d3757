/*
 * Shows a stored signature with a CLEAR button and asks before passing the clearing on to
 * `onClear`. It changes no data itself, so the caller decides what clearing means and what
 * follows.
 */
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Theme } from '../../Assets/theme';
import { ConfirmBox } from '../../Components/modals/ConfirmBox';
import type { SignatureValue } from '../../document/forms/signatures';
import { ClearButton } from './ClearButton';
import { SignaturePicture } from './SignaturePicture';

interface SignaturePreviewProps {
  signature: SignatureValue | undefined;
  /** Asked before `onClear`. */
  question: string;
  onClear: () => void;
}

/** The stored signature in a frame, and the way to clear it. */
export function SignaturePreview({ signature, question, onClear }: SignaturePreviewProps) {
  // The frame's height is the smaller of 40% of the window's width and half its height: 160 in a
  // window of 400 by 800, 250 in one of 1000 by 500.
  const window = useWindowDimensions();
  // The question closes when another signature arrives, which the user has not seen yet.
  const [asked, setAsked] = useState<{ id?: string }>();
  return (
    <View style={styles.preview}>
      {signature && (
        <View
          role="img"
          aria-label="Signature"
          style={[styles.frame, { height: Math.min(window.width * 0.4, window.height / 2) }]}
        >
          <SignaturePicture signature={signature} />
        </View>
      )}
      <ClearButton onPress={() => setAsked({ id: signature?.id })} />
      {asked && asked.id === signature?.id && (
        <ConfirmBox
          title="Warning"
          text={question}
          action="Clear"
          onClose={() => setAsked(undefined)}
          onConfirm={onClear}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  preview: { width: '95%', alignSelf: 'center', marginTop: 16, gap: 12 },
  frame: { borderWidth: 1, borderRadius: 4, borderColor: Theme.TextInputOutline_GREY },
});
