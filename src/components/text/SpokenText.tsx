import type { ComponentProps } from 'react';
import { SpokenBox } from '@/components/display/SpokenBox';
import { QavText } from './QavText';

interface SpokenTextProps extends Omit<ComponentProps<typeof QavText>, 'role' | 'children'> {
  children: string;
}

/** A text that shows by itself, such as an error: every screen reader reads it at once. */
export const SpokenText = ({ children, ...look }: SpokenTextProps) => (
  <SpokenBox message={children}>
    <QavText {...look}>{children}</QavText>
  </SpokenBox>
);
