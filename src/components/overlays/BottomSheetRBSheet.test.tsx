import { act, render, screen } from '@testing-library/react';
import { createRef } from 'react';
import { expect, test, vi } from 'vitest';
import { QavText } from '@/components/text/QavText';
import { BottomSheetRBSheet, type SheetHandle } from './BottomSheetRBSheet';

test('a sheet follows the last wish of its owner, however quickly they come', () => {
  const sheet = createRef<SheetHandle>();
  const dismissed = vi.fn();
  render(
    <BottomSheetRBSheet refRBSheet={sheet} onDismiss={dismissed}>
      <QavText>Fees</QavText>
    </BottomSheetRBSheet>,
  );
  const ask = (...wishes: (keyof SheetHandle)[]) =>
    act(() => {
      for (const wish of wishes) sheet.current?.[wish]();
    });

  ask('open');
  expect(screen.getByText('Fees')).toBeTruthy();
  ask('close', 'close');
  expect(screen.queryByText('Fees')).toBeNull();
  expect(dismissed).toHaveBeenCalledOnce();

  ask('open', 'close');
  expect(screen.queryByText('Fees')).toBeNull();
  ask('open');
  ask('close', 'open');
  expect(screen.getByText('Fees')).toBeTruthy();
});
