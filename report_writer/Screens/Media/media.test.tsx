/*
 * Runs the media screens in a navigation stack over a sample report, and checks what ends up in
 * the stored document and on the stack. The camera, its view, the gestures and the two lists are
 * replaced by small fakes, while captures are real files. A typical test places photos, opens a
 * screen, presses buttons by their accessible names and then reads the document. Promises that a
 * test resolves itself hold a capture open, and fake clocks stand in for the long waits.
 */
import { act, configure, fireEvent, screen, waitFor } from '@testing-library/react';
import { type ReactNode, useEffect, useImperativeHandle } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { album } from '@/platform/album';
import type { CameraViewProps } from '@/platform/CameraView/types';
import { files } from '@/platform/files';
import { temporaryFile } from '@/platform/files/temporaryFile';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { quiet } from '../../../tests/support/phone';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { GUID, photo, SHINGLES, sampleReport } from '../../../tests/support/sampleReport';
import { MediaStrip } from '../../Components/media/MediaStrip';
import { mediaOf, placeMedia } from '../../document/media/items';
import type { MediaTarget } from '../../document/media/targets';
import type { Report } from '../../document/types';
import { editDocument, peekDocument } from '../../reports/documents';
import { Media } from './Camera/Media';
import { DeleteMedia } from './DeleteMedia';
import { Gallary } from './Gallary';
import { PreviewMedia } from './PreviewMedia';
import { ReorderMedia } from './ReorderMedia';

/**
 * Hoisted, because the mock factories below are moved above the imports, where ordinary constants
 * would not exist yet.
 */
const fake = vi.hoisted(() => ({ takePhoto: vi.fn(), record: vi.fn() }));

vi.mock('@/platform/camera', () => ({
  camera: { requestAccess: async () => ({ camera: true, microphone: true }) },
}));
// Reports a ready camera once and hands out the two fakes through its ref, so each test decides
// when a capture ends.
vi.mock('@/platform/CameraView', () => ({
  CameraView({ ref, onReady }: CameraViewProps) {
    useImperativeHandle(ref, () => ({ ...fake, setZoom() {} }));
    // biome-ignore lint/correctness/useExhaustiveDependencies: once, as a camera starts
    useEffect(() => {
      onReady({ neutralZoom: 1, minZoom: 1, maxZoom: 4, isMultiCam: false, hasFlash: true, hasTorch: true });
    }, []);
    return null;
  },
}));
vi.mock('react-native-gesture-handler', () => ({
  GestureDetector: ({ children }: { children: ReactNode }) => children,
  usePinchGesture() {},
}));
// Nothing has a size here, so the real list would draw no cell.
vi.mock('@shopify/flash-list', () => ({
  FlashList: (list: {
    data: { id: string }[];
    ListHeaderComponent: ReactNode;
    renderItem(cell: object): ReactNode;
  }) => (
    <>
      {list.ListHeaderComponent}
      {list.data.map((item, index) => (
        <div key={item.id}>{list.renderItem({ item, index })}</div>
      ))}
    </>
  ),
}));
// One click stands for a drop: it hands back the ids in reverse, so "abc" becomes "cba", and a
// further click turns them round again.
vi.mock('../../Components/DragList', () => ({
  ScrollingDragList: (list: { items: { id: string }[]; onReorder(keys: string[]): void }) => (
    <button
      type="button"
      aria-label="Reverse"
      onClick={() => list.onReorder(list.items.map(({ id }) => id).reverse())}
    />
  ),
}));

// Captures are written to real files.
configure({ asyncUtilTimeout: 15_000 });
// Above the 15 seconds allowed for one wait, since a test makes several in a row.
vi.setConfig({ testTimeout: 60_000 });

const LINE: MediaTarget = { type: 'details', at: SHINGLES };
const SIGNATURE: MediaTarget = {
  type: 'sign',
  at: { template: 'Form', category: 'General' },
  element: { merge_id: 'signed', type: 'Signature' },
};

const Blank = () => null;
const Reportwriter = () => <MediaStrip target={LINE} />;
const screens = {
  Reportwriter,
  LineItem: Blank,
  PDFSignatureScreen: Blank,
  Media,
  Gallary,
  DeleteMedia,
  ReorderMedia,
};

/**
 * Each letter becomes the id of one photo: "abc" gives three. The result is a function from report
 * to report, so it can prepare a sample or be passed to editDocument as a change.
 */
const withPhotos = (target: MediaTarget, names: string) =>
  placeMedia(
    target,
    [...names].map((id) => photo(id)),
  );
/**
 * Reads the stored document, not the screen, so it shows what was really saved.
 */
const idsAt = (target: MediaTarget) => mediaOf(peekDocument(GUID) as Report, target).map(({ id }) => id);

async function show(report = sampleReport()) {
  const { navigation } = await showReportScreens(screens, { report });
  return { navigation, stack: () => navigation.getRootState()?.routes.map(({ name }) => name) };
}

/**
 * Waits until the button exists and is enabled. Of several matches the last in the document is
 * taken, as a screen lower in the stack may have a button of the same name.
 */
async function button(name: string | RegExp) {
  const enabled = await waitFor(() => {
    const found = screen.getAllByRole('button', { name }).at(-1) as HTMLElement;
    expect(found.getAttribute('aria-disabled')).not.toBe('true');
    return found;
  });
  // A pressable takes its new handler in an effect.
  await act(async () => {});
  return enabled;
}
const press = async (name: string | RegExp) => fireEvent.click(await button(name));
/**
 * Looks for the button in the current alert until one offers this text; the throw is what makes
 * waitFor try again.
 */
async function answer(text: string) {
  const offered = await waitFor(() => {
    const found = currentNotices().alert?.buttons.find((each) => each.text === text);
    if (!found) throw new Error(`No alert offers ${text}`);
    return found;
  });
  await act(async () => pressAlertButton(offered));
}

async function shot() {
  const file = temporaryFile('jpg');
  await files.writeText(file, 'photo');
  return file;
}

// Resetting also drops one-time results that an earlier test queued and did not use. A recording
// has no default: the tests that record queue their own.
beforeEach(() => {
  quiet();
  fake.takePhoto.mockReset().mockImplementation(shot);
});
// The test of the new order ends on a fake clock, and spies sit on shared objects; both would leak
// into the next test.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('a strip shows seven items, and of eight six and "See All"', async () => {
  await show(withPhotos(LINE, 'abcdefg')(sampleReport()));
  const shown = () => [screen.getAllByLabelText(/^Photo \d/).length, screen.queryAllByText('See All').length];
  expect(shown()).toEqual([7, 0]);
  await act(() => editDocument(GUID, withPhotos(LINE, 'h')));
  expect(shown()).toEqual([6, 1]);
});

test('a caption is saved as typed, looks for no file again, and goes when it is emptied', async () => {
  const { navigation } = await show(withPhotos(LINE, 'ab')(sampleReport()));
  act(() => navigation.navigate('Gallary', { target: LINE }));
  await press(/^Caption of Photo 2/);
  const field = await screen.findByRole('textbox');
  // Spied on after the gallery has drawn its tiles, so that an earlier look for their files does
  // not count.
  const exists = vi.spyOn(files, 'exists');
  // The same field serves both rounds, so saving mere spaces must leave it open for the second
  // caption.
  for (const value of ['  ', ' North side ']) {
    fireEvent.change(field, { target: { value } });
    await press('Save');
  }
  await waitFor(() => expect(currentNotices().toast?.text).toBe('Caption Updated'));
  const caption = () => mediaOf(peekDocument(GUID) as Report, LINE)[1]?.description;
  expect(caption()).toBe(' North side ');
  expect(exists).not.toHaveBeenCalled();

  await press(/^Caption of Photo 2/);
  // An unchanged caption can't be saved; an emptied one differs from the stored text and can.
  expect((await screen.findByRole('button', { name: 'Save' })).getAttribute('aria-disabled')).toBe('true');
  fireEvent.change(screen.getByRole('textbox'), { target: { value: '' } });
  await press('Save');
  await waitFor(() => expect(caption()).toBe(''));
});

test("the camera's gallery lists only its own photos, and leads back to it", async () => {
  const { stack } = await show(withPhotos(LINE, 'a')(sampleReport()));
  await press('Open Media (1)');
  await press('+ CAMERA');
  await press('Flash: auto');
  await press('Take photo');
  // One press has moved the flash from auto to on, and the photo is taken with that.
  expect(fake.takePhoto).toHaveBeenCalledWith('on');
  await press('Gallery, 1');
  await screen.findByText('Media ( 1 )');
  // In this gallery the button goes back to the camera instead of opening another, so "Done" then
  // returns to the first gallery, which counts both photos.
  await press('+ CAMERA');
  await press('Done');
  await waitFor(() => expect(stack()).toEqual(['Reportwriter', 'Gallary']));
  await screen.findByText('Media ( 2 )');
});

test('the camera stays until the photo that it is taking is there', async () => {
  // Held open by the test, so that "Done" is pressed while the photo is still being taken.
  const exposure = Promise.withResolvers<string>();
  fake.takePhoto.mockReturnValueOnce(exposure.promise);
  const { stack } = await show();
  for (const name of ['Camera', 'Take photo', 'Done']) await press(name);
  expect(stack()).toEqual(['Reportwriter', 'Media']);
  exposure.resolve(await shot());
  await button('Photo 1');
  expect(stack()).toEqual(['Reportwriter']);
});

test('leaving stops a recording, and the camera stays until its file is whole', async () => {
  const ended = Promise.withResolvers<string>();
  const stop = vi.fn();
  fake.record.mockReturnValueOnce({ finished: ended.promise, stop });
  const { navigation, stack } = await show();
  act(() => navigation.navigate('Media', { target: LINE, mode: 'video' }));
  for (const name of ['Start recording', 'Done']) await press(name);
  // Leaving has asked the recording to stop, once, but its file is still pending, so the camera is
  // still there.
  expect([stack(), stop.mock.calls.length]).toEqual([['Reportwriter', 'Media'], 1]);
  ended.resolve(await shot());
  await button('Video 1');
  expect(stack()).toEqual(['Reportwriter']);
});

test.each([['Take photo'], ['Back']])(
  'a cover takes one photo and closes one screen; then %s',
  async (next) => {
    const { navigation, stack } = await show();
    act(() => navigation.navigate('LineItem', { at: SHINGLES }));
    act(() => navigation.navigate('Media', { target: { type: 'cover' } }));
    // Both buttons are found before the first click, so the second click follows at once, while
    // the photo is still being taken.
    for (const each of [await button('Take photo'), await button(next)]) fireEvent.click(each);
    await waitFor(() => expect(idsAt({ type: 'cover' })).toHaveLength(1));
    await act(() => editDocument(GUID, (same) => same));
    await waitFor(() => expect(stack()).toEqual(['Reportwriter', 'LineItem']));
    expect(fake.takePhoto).toHaveBeenCalledOnce();
  },
);

test('a photo over a signature asks first, stays out of the album and closes two screens', async () => {
  const saveToAlbum = vi.spyOn(album, 'save');
  const { navigation, stack } = await show(withPhotos(SIGNATURE, 'a')(sampleReport()));
  act(() => navigation.navigate('PDFSignatureScreen' as never));
  act(() => navigation.navigate('Media', { target: SIGNATURE }));
  await press('Take photo');
  await answer('Cancel');
  await press('Take photo');
  // The second question is open and unanswered, so the old signature must still be in place.
  expect(idsAt(SIGNATURE)).toEqual(['a']);
  await answer('Replace');
  await waitFor(() => expect(stack()).toEqual(['Reportwriter']));
  expect(idsAt(SIGNATURE)).not.toEqual(['a']);
  expect(saveToAlbum).not.toHaveBeenCalled();
});

test('a recording ends by itself after 01:59, and one that fails says so', async () => {
  const ended = Promise.withResolvers<string>();
  const stop = vi.fn();
  fake.record.mockReturnValueOnce({ finished: ended.promise, stop });
  const { navigation } = await show();
  act(() => navigation.navigate('Media', { target: LINE, mode: 'video' }));
  // Found before the clock is faked, since the search polls in real time. Then 118 seconds pass
  // without a stop, and one more makes 119, which is 01:59.
  const start = await button('Start recording');
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
  fireEvent.click(start);
  act(() => vi.advanceTimersByTime(118_000));
  expect(stop).not.toHaveBeenCalled();
  act(() => vi.advanceTimersByTime(1000));
  expect([screen.getByRole('timer').textContent, stop.mock.calls.length]).toEqual(['01:59', 1]);
  vi.useRealTimers();
  ended.resolve(await shot());
  await button('Gallery, 1');

  // The rejected promise is made when the recording starts; made earlier, it could count as an
  // unhandled rejection.
  fake.record.mockImplementationOnce(() => ({ finished: Promise.reject(new Error('Busy')), stop }));
  await press('Start recording');
  await waitFor(() => expect(currentNotices().toast?.text).toBe('The recording failed.'));
});

test('deleting changes the report only when it is confirmed, and keeps what came meanwhile', async () => {
  const { navigation } = await show(withPhotos(LINE, 'abc')(sampleReport()));
  // Both rounds tap the second photo, b, and place d meanwhile. Going back drops the tap and
  // leaves abcd. "DONE" then removes b, and placing d again adds no duplicate, so acd remains.
  for (const [way, expected] of [
    ['Back', 'abcd'],
    ['DONE', 'acd'],
  ] as const) {
    act(() => navigation.navigate('DeleteMedia', { target: LINE }));
    await press('Delete Photo 2');
    await act(() => editDocument(GUID, withPhotos(LINE, 'd')));
    await press(way);
    await answer('Ok');
    expect(idsAt(LINE).join('')).toBe(expected);
  }
});

test('a new order is stored seven seconds after the last drop, and not by the back arrow', async () => {
  const { navigation } = await show(withPhotos(LINE, 'abc')(sampleReport()));
  act(() => navigation.navigate('ReorderMedia', { target: LINE }));
  // Found before setTimeout is faked, because the search itself waits on timers.
  const [reverse, back] = [await button('Reverse'), await button('Back')];
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const after = async (ms: number) => {
    await act(() => vi.advanceTimersByTimeAsync(ms));
    return idsAt(LINE).join('');
  };
  fireEvent.click(reverse);
  expect([await after(6999), await after(1)]).toEqual(['abc', 'cba']);
  // This second drop would give abc, but the back arrow closes the screen before its seven seconds
  // are over, and cba stays.
  fireEvent.click(reverse);
  fireEvent.click(back);
  expect(await after(7000)).toBe('cba');
});

test('the media player plays its video at once', async () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  const video = photo('a', { filetype: 'video', online: 'online', onlineUrl: 'https://example.com/a.mp4' });
  await showReportScreens(
    { PreviewMedia },
    { params: { target: LINE, id: 'a' }, report: placeMedia(LINE, [video])(sampleReport()) },
  );
  screen.getByText('Media Player');
  await waitFor(() => expect(play).toHaveBeenCalled());
});
