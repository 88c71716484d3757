/*
 * Puts samples in an evenly spaced region whose title serves both as visible heading and as
 * accessible name.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { QavText } from '@/components/text/QavText';
import { SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';

export const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <View role="region" aria-label={title} style={{ gap: 12 }}>
    <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
      {title}
    </QavText>
    {children}
  </View>
);
