import { afterEach, expect, it, vi } from 'vitest';
import { backOutOfAlert, currentNotices, notices, pressAlertButton } from '.';
import * as system from './systemToast';

afterEach(() => void vi.useRealTimers());

const titles = () => currentNotices().alert?.title;

it('shows one alert at a time and closes it before its button acts', () => {
  const pressed: string[] = [];
  notices.alert('Expire', 'Session has expired');
  notices.alert('Delete?', undefined, [
    { text: 'Yes', onPress: () => pressed.push('yes') },
    { text: 'No', style: 'cancel', onPress: () => pressed.push(`no, then ${titles()}`) },
  ]);
  notices.alert('Choose', undefined, [{ text: 'One' }, { text: 'Two' }]);

  expect(currentNotices().alert?.buttons).toEqual([{ text: 'OK' }]);
  const stale = currentNotices().alert!.buttons[0]!;
  backOutOfAlert();
  expect(titles()).toBe('Delete?');
  pressAlertButton(stale); // a second tap on a button that is already gone
  expect(titles()).toBe('Delete?');
  backOutOfAlert();
  expect(pressed).toEqual(['no, then Choose']);
  backOutOfAlert(); // neither button backs out
  expect(titles()).toBe('Choose');
  pressAlertButton(currentNotices().alert!.buttons[1]!);
  expect(currentNotices().alert).toBeNull();
});

it('shows the newest toast for its own time', () => {
  vi.useFakeTimers();
  notices.toast('Saved', 'short');
  vi.advanceTimersByTime(1500);
  notices.toast('Offline', 'long', 'bottom');
  vi.advanceTimersByTime(3400);
  expect(currentNotices().toast).toMatchObject({ text: 'Offline', position: 'bottom' });
  vi.advanceTimersByTime(100);
  expect(currentNotices().toast).toBeNull();
});

it('hands toasts to a system that has its own, and shows those that it would cut as alerts', () => {
  const shown: string[] = [];
  vi.spyOn(system, 'systemToast', 'get').mockReturnValue((text) => shown.push(text));
  const long = 'The payment was not logged. Please check the list of payments before you try again.';
  notices.toast('Please select a template', 'long');
  notices.toast(long, 'long');
  expect(shown).toEqual(['Please select a template']);
  expect(currentNotices()).toMatchObject({ toast: null, alert: { title: long } });
  backOutOfAlert();
});
