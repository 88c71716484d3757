import { StyleSheet } from 'react-native';
import { QavText } from '@/components/text/QavText';
import { TITLE, TITLE_REGULAR } from '@/foundation/constants/componentTypes';

/** The title of a step that both visits have: the verb tells which one is meant. */
export const Question = ({ opening, verb }: { opening: string; verb: string }) => (
  <QavText type={TITLE_REGULAR}>
    {opening}
    <QavText type={TITLE} style={styles.verb}>
      {verb}
    </QavText>
    {' the radon equipment?'}
  </QavText>
);

const styles = StyleSheet.create({ verb: { textDecorationLine: 'underline' } });
