import { type ComponentRef, useEffect, useRef } from 'react';
import { type KeyDownEvent, Platform, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import type { Alert, AlertButton } from '@/platform/notices/types';
import { siteColors } from '@/styles/appColors';
import { fontNames } from '@/styles/fontNames';

interface AlertDialogProps {
  alert: Alert;
  onPress(button: AlertButton): void;
}

/** Two short answers stand side by side, else each has a line of its own. */
const fitInRow = (buttons: AlertButton[]) =>
  buttons.length < 3 && buttons.reduce((length, { text }) => length + text.length, 0) <= 24;

/** In the browser a held Enter key presses again and again: the one that asks the question must not answer it. */
const ignoreHeldKey = {
  onKeyDownCapture: (event: KeyDownEvent) => {
    const { key, repeat } = event.nativeEvent as { key: string; repeat?: boolean };
    if (key === 'Enter' && repeat) event.preventDefault();
  },
};

/** A question or a message in a box in the middle of the screen. */
export function AlertDialog({ alert, onPress }: AlertDialogProps) {
  const first = useRef<ComponentRef<typeof Pressable>>(null);
  useEffect(() => first.current?.focus(), []);
  const isRow = fitInRow(alert.buttons);
  return (
    <View style={styles.backdrop} {...(Platform.OS === 'web' && ignoreHeldKey)}>
      <View style={styles.box}>
        <ScrollView style={styles.scroller} contentContainerStyle={styles.texts}>
          <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
            {alert.title}
          </QavText>
          {alert.message ? (
            <QavText id="alert-message" type={BODY_REGULAR} style={styles.message}>
              {alert.message}
            </QavText>
          ) : null}
        </ScrollView>
        <View style={isRow ? styles.row : styles.column}>
          {alert.buttons.map((button, index) => (
            <Pressable
              key={button.text}
              ref={index === 0 ? first : null}
              role="button"
              onPress={() => onPress(button)}
              style={({ pressed }) => [styles.button, pressed && styles.pressed]}
            >
              <PlainText
                selectable={false}
                style={[styles.label, button.style === 'destructive' && styles.destructive]}
              >
                {button.text}
              </PlainText>
            </Pressable>
          ))}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
    backgroundColor: 'rgba(37,37,37,0.6)',
  },
  box: {
    width: '100%',
    maxWidth: 400,
    maxHeight: '100%',
    borderRadius: 10,
    backgroundColor: siteColors.white,
  },
  scroller: { flexGrow: 0, flexShrink: 1 },
  texts: { padding: 24, paddingBottom: 12 },
  message: { marginTop: 8, lineHeight: 20 },
  row: { flexDirection: 'row', justifyContent: 'flex-end', gap: 8, padding: 12 },
  column: { alignItems: 'flex-end', gap: 4, padding: 12 },
  button: { minHeight: 44, minWidth: 64, justifyContent: 'center', paddingHorizontal: 12, borderRadius: 5 },
  pressed: { backgroundColor: siteColors.lighterBlue },
  label: {
    color: siteColors.blue500,
    fontFamily: fontNames.semiBold,
    fontSize: 16,
    fontWeight: '600',
    textAlign: 'center',
  },
  destructive: { color: siteColors.darkRed },
});
