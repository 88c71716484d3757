import { NavigationContext } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { PlainText } from '@/components/text/PlainText';
import { loadable, preloadAll } from './loadable';

const Page = ({ title }: { title: string; isOpen?: boolean; onClose?: () => void }) => (
  <PlainText>{title}</PlainText>
);

test('a chunk that fails says so and offers another try', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const load = vi.fn(async () => ({ Page })).mockRejectedValueOnce(new Error('offline'));
  const Later = loadable(load, 'Page');
  render(<Later title="Calendar" />);
  fireEvent.click(await screen.findByRole('button', { name: 'Try again' }));
  await screen.findByText('Calendar');
});

test('a screen whose header is in the failed chunk can be left', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const load = vi.fn(async () => ({ Page })).mockRejectedValue(new Error('offline'));
  const Later = loadable(load, 'Page', { hasOwnHeader: true });
  const goBack = vi.fn();
  render(
    <NavigationContext value={{ goBack } as never}>
      <Later title="Editor" />
    </NavigationContext>,
  );
  fireEvent.click(await screen.findByRole('button', { name: 'Back' }));
  expect(goBack).toHaveBeenCalledOnce();
});

test('a sheet that fails to load says so in its place, once it is to open', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const load = vi.fn(async () => ({ Page })).mockRejectedValueOnce(new Error('offline'));
  const Later = loadable(load, 'Page', { isSheet: true });
  const onClose = vi.fn();
  const sheet = (isOpen: boolean) => <Later title="Menu" isOpen={isOpen} onClose={onClose} />;
  const { rerender } = render(sheet(false));
  await expect.poll(() => log.mock.calls.length).toBe(1);
  expect(screen.queryByText('Try again')).toBeNull();
  rerender(sheet(true));
  fireEvent.click(await screen.findByRole('button', { name: 'Close' }));
  expect(onClose).toHaveBeenCalledOnce();
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByText('Menu');
});

test('a preloaded component is there at its first draw', async () => {
  const Later = loadable(async () => ({ Page }), 'Page');
  await preloadAll();
  render(<Later title="Calendar" />);
  expect(screen.queryByText('Calendar')).not.toBeNull();
});
