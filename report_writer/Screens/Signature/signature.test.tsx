/*
 * Drives both signature screens through real navigation, report storage and upload queue, with
 * only the image capture and the font loading replaced. The helpers open a screen, draw, press
 * buttons and put a signature into the report from outside. The tests cover failed and doubled
 * saves, signatures that arrive during signing, typed names, unsaved input and clearing.
 */
import { act, configure, fireEvent, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { files } from '@/platform/files';
import { temporaryFile } from '@/platform/files/temporaryFile';
import { backOutOfAlert, currentNotices } from '@/platform/notices';
import { quiet } from '../../../tests/support/phone';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { GUID, photo } from '../../../tests/support/sampleReport';
import { reportOnDisk } from '../../../tests/support/storedReport';
import { findPdfValue } from '../../document/find';
import { placeMedia } from '../../document/media/items';
import type { FormTarget } from '../../document/media/targets';
import type { Report } from '../../document/types';
import { readUploads } from '../../media/uploadQueue';
import { editDocument, peekDocument } from '../../reports/documents';
import { ClearSignatureScreen } from './ClearSignatureScreen';
import { PDFSignatureScreen } from './PDFSignatureScreen';
import { fontSizeOf } from './SignatureFonts';

/**
 * Vitest lifts `vi.mock` above the imports, so the mock it refers to has to be hoisted as well.
 */
const capture = vi.hoisted(() => vi.fn());
// Drawn and typed signatures share one mock, so a call count covers both.
vi.mock('@/platform/signatureImage', () => ({ signatureImage: { drawing: capture, name: capture } }));
vi.mock('../../Assets/useSignatureFonts', () => ({ useSignatureFonts: () => true }));

// Signatures are written to real files.
configure({ asyncUtilTimeout: 15_000 });
vi.setConfig({ testTimeout: 60_000 });

beforeEach(() => {
  // Writes a fresh file for each capture, since saving copies a real one. The reset also drops
  // earlier calls, on which the typed-name test relies.
  capture.mockReset().mockImplementation(async () => {
    const file = temporaryFile('png');
    await files.writeText(file, 'ink');
    return file;
  });
  // Vitest runs a function returned from `beforeEach` after the test, which here undoes the spies.
  return () => vi.restoreAllMocks();
});

const target: FormTarget = {
  type: 'sign',
  at: { template: 'Form', category: 'General' },
  element: { merge_id: 'client', type: 'Signature/Any', label: 'Client' },
};

/**
 * Opens the line item first, so that leaving the signature screen has somewhere to land. The
 * returned function reads the current route at the time it is called.
 */
async function show(route: 'PDFSignatureScreen' | 'ClearSignatureScreen' = 'PDFSignatureScreen') {
  const { navigation } = await showReportScreens({
    CategoryList: () => null,
    PDFLineItem: () => null,
    PDFSignatureScreen,
    ClearSignatureScreen,
  });
  act(() => navigation.navigate('PDFLineItem', { at: target.at }));
  act(() => navigation.navigate(route, { target }));
  return () => navigation.getCurrentRoute()?.name;
}

/**
 * Reads the open report by default; pass the one from disk to check what was really written.
 */
const stored = (report = peekDocument(GUID) as Report) => findPdfValue(report, 'Form', 'client');
/**
 * Changes the report behind the screen's back, as opposed to signing on it.
 */
const arrives = (id: string) =>
  act(() => editDocument(GUID, placeMedia(target, [photo(id, { typeOfSign: 'touchPad' })])));
/**
 * Names match exactly and by case: "CLEAR" is the button on the screen, "Clear" the answer in the
 * question.
 */
async function press(name: string, role = 'button') {
  // A pressable takes its new handler in an effect.
  await act(async () => {});
  fireEvent.click(screen.getByRole(role, { name }));
}
/**
 * Pressing and releasing at one point is enough for one stroke.
 */
function draw() {
  const pad = screen.getByRole('img', { name: 'Signature pad' });
  fireEvent.mouseDown(pad, { clientX: 10, clientY: 10 });
  fireEvent.mouseUp(pad, { clientX: 10, clientY: 10 });
}
const strokeCount = () => document.querySelectorAll('path[stroke=black]').length;

test('after a failed save the strokes stay; two taps then save once and close one screen', async () => {
  quiet();
  const route = await show();
  draw();
  // Makes the save fail after the capture, at the copying of the file.
  const copy = vi.spyOn(files, 'copy').mockRejectedValue(new Error('No space left'));
  await press('ACCEPT');
  await waitFor(() => expect(currentNotices().toast?.text).toBe('The signature could not be saved.'));
  // A failed save must leave nothing behind: no value in the report and no queued upload.
  expect([route(), strokeCount(), stored(), await readUploads()]).toEqual([
    'PDFSignatureScreen',
    1,
    undefined,
    [],
  ]);

  copy.mockRestore();
  await press('ACCEPT');
  // Fired directly, without the pause in `press`, so that the second tap falls into the running
  // save.
  fireEvent.click(screen.getByRole('button', { name: 'ACCEPT' }));
  await waitFor(() => expect(route()).toBe('PDFLineItem'));
  expect(stored((await reportOnDisk(GUID)).report)).toMatchObject({
    category_id: 'General',
    element_label: 'Client',
    value: { typeOfSign: 'touchPad', online: 'offline' },
  });
  // The array must match in length too, so a second upload from the double tap would fail here.
  expect(await readUploads()).toMatchObject([{ mediatype: 'sign', template_id: '"Form"' }]);
});

test("a signature that arrives leaves the strokes alone, and the pad's CLEAR leaves it alone", async () => {
  await show();
  draw();
  await arrives('theirs');
  // Nothing was stored when drawing began, yet ACCEPT must now ask, because it looks at the report
  // as it is.
  await press('ACCEPT');
  screen.getByText('Are you sure you want to replace the current signature ?');
  await press('Cancel');
  expect(strokeCount()).toBe(1);

  await press('CLEAR');
  await press('Clear');
  expect(strokeCount()).toBe(0);
  // With the strokes gone, the pad shows the signature that arrived.
  screen.getByRole('img', { name: 'Signature' });
  expect(stored()?.value).toMatchObject({ id: 'theirs' });
});

test('a typed name is saved only while it shows in its font, and blanks are no name', async () => {
  const route = await show();
  const type = (value: string) => fireEvent.change(screen.getByRole('textbox'), { target: { value } });
  await press('Keyboard', 'tab');
  type('Ann');
  // A name without a style prompts for one and brings up the tiles, which the next press needs.
  await press('ACCEPT');
  expect(currentNotices().toast?.text).toBe('Please choose a signature style.');
  expect(route()).toBe('PDFSignatureScreen');
  await press('Style 2', 'radio');
  // The style is still chosen, so blanks lead to a prompt rather than to leaving the screen.
  type('   ');
  await press('ACCEPT');
  expect(currentNotices().toast?.text).toBe('Please type your full name.');

  type(' Ann Lee ');
  // Typing has hidden the tiles, so this first ACCEPT merely shows them again with the earlier
  // choice kept. The second one saves.
  await press('ACCEPT');
  screen.getByRole('radio', { name: 'Style 2', checked: true });
  expect(capture).not.toHaveBeenCalled();
  await press('ACCEPT');
  await waitFor(() => expect(route()).toBe('PDFLineItem'));
  // The surrounding blanks are trimmed before the capture.
  expect(capture.mock.calls).toMatchObject([[{ text: 'Ann Lee', fontFamily: 'DancingScript-SemiBold' }]]);
  // Tests each threshold at its exact length, and 5 as the last length below them all.
  expect([5, 6, 10, 12, 14, 16, 18].map((length) => fontSizeOf('a'.repeat(length)))).toEqual([
    76, 72, 54, 48, 42, 38, 30,
  ]);
});

test('another tab keeps the strokes, and leaving with an unsaved name asks first', async () => {
  const route = await show();
  draw();
  await press('Keyboard', 'tab');
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'Ann Lee' } });
  await press('Touchpad', 'tab');
  expect(strokeCount()).toBe(1);
  // Removes the strokes, so that the typed name alone must trigger the question.
  await press('CLEAR');
  await press('Clear');
  await press('Back');
  await press('Back');
  expect(currentNotices().alert?.title).toBe('Warning');
  // Closing one alert must leave none behind it, although Back was pressed twice.
  backOutOfAlert();
  expect(currentNotices().alert, 'a double press asks once').toBeNull();
  expect(route()).toBe('PDFSignatureScreen');
});

test('the preview clears only the signature that it has shown', async () => {
  const route = await show('ClearSignatureScreen');
  await arrives('first');
  await press('CLEAR');
  await arrives('second');
  // The question was about "first", so it must vanish once "second" takes its place.
  expect(screen.queryByRole('button', { name: 'Clear' })).toBeNull();

  await press('CLEAR');
  await press('Clear');
  await waitFor(() => expect(route()).toBe('PDFSignatureScreen'));
  expect(stored()?.value).toBeNull();
  // Nothing is drawn, so ACCEPT just leaves. It lands on the line item because the preview was
  // replaced, not covered.
  await press('ACCEPT');
  expect(route()).toBe('PDFLineItem');
});
