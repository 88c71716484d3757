import { render, screen } from '@testing-library/react';
import { AccessibilityInfo, Platform } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { SpokenText } from './SpokenText';

afterEach(() => {
  vi.restoreAllMocks();
});

test.each([
  { system: 'ios', announced: ['No name', 'No phone'] },
  { system: 'android', announced: [] },
  { system: 'web', announced: [] },
] as const)('on $system each message is read once', ({ system, announced }) => {
  vi.spyOn(Platform, 'OS', 'get').mockReturnValue(system as typeof Platform.OS);
  const announce = vi.fn();
  // The browser's form lacks it.
  Object.assign(AccessibilityInfo, { announceForAccessibilityWithOptions: announce });
  const { rerender } = render(<SpokenText>No name</SpokenText>);
  rerender(<SpokenText>No name</SpokenText>);
  rerender(<SpokenText>No phone</SpokenText>);
  expect(announce.mock.calls.map(([text]) => text)).toEqual(announced);

  const region = screen.getByRole('alert');
  expect(region.textContent).toBe('No phone');
  expect(region.getAttribute('aria-live')).toBe('polite');
});
