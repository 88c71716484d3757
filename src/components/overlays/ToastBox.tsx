import { Platform, StyleSheet } from 'react-native';
import { SpokenBox } from '@/components/display/SpokenBox';
import { PlainText } from '@/components/text/PlainText';
import { siteColors } from '@/styles/appColors';
import { fontNames } from '@/styles/fontNames';

/** The dark box of a short message, read out when it appears. */
export function ToastBox({ message }: { message: string }) {
  return (
    // VoiceOver would go to the new layer and read it again
    <SpokenBox message={message} aria-hidden={Platform.OS === 'ios'} style={styles.box}>
      <PlainText selectable={false} style={styles.text}>
        {message}
      </PlainText>
    </SpokenBox>
  );
}

const styles = StyleSheet.create({
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: 8,
    backgroundColor: siteColors.darkGrey,
    shadowColor: '#000',
    shadowOffset: { width: 0, height: 2 },
    shadowOpacity: 0.25,
    shadowRadius: 3.84,
    elevation: 5,
  },
  text: {
    color: siteColors.white,
    fontFamily: fontNames.regular,
    fontSize: 14,
    fontWeight: '500',
    textAlign: 'center',
  },
});
