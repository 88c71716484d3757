import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { QavText } from '@/components/text/QavText';
import { SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';

/** A part of a section under its heading. */
export const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <View role="group" aria-label={title} style={styles.group}>
    <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
      {title}
    </QavText>
    {children}
  </View>
);

const styles = StyleSheet.create({ group: { gap: 4 } });
