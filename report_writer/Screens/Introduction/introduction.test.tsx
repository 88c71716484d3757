/*
 * Drives the editor and the fill-in view with a fake web page, through which the tests send the
 * page's messages and record what the app posts back. They open a screen on a report with one
 * category, act as the page or the user, then compare the stored category with what is expected. A
 * recurring case is a pull that changes the report while a screen is open: both the user's edit
 * and the newer data must survive it.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { useImperativeHandle } from 'react';
import { expect, test, vi } from 'vitest';
import { device } from '@/platform/device';
import { notices } from '@/platform/notices';
import type { WebPageProps } from '@/platform/WebPage/types';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { category, GUID, reportOf, template } from '../../../tests/support/sampleReport';
import { reportOnDisk } from '../../../tests/support/storedReport';
import type { FromPage, ToPage } from '../../Components/HtmlEditor/messages';
import { changeCategory } from '../../document/change';
import { findCategory } from '../../document/find';
import type { ReportCategory } from '../../document/types';
import * as documents from '../../reports/documents';
import { IntroductoryText } from './IntroductoryText';
import { IntroductoryTextView } from './IntroductoryTextView';

/**
 * Shared between the mock and the tests. It is hoisted because vi.mock is moved above the imports,
 * where an ordinary constant would not exist yet.
 */
const page = vi.hoisted(() => ({
  says: (_: FromPage) => {},
  loaded: [] as string[],
  posted: [] as ToPage[],
}));

vi.setConfig({ testTimeout: 30_000 });
vi.mock('@/platform/WebPage', () => ({
  WebPage({ ref, onMessage }: WebPageProps) {
    // Replaced each time the fake page renders, so a message reaches the handler of the latest
    // render.
    page.says = (message) => act(() => onMessage?.(JSON.stringify(message)));
    useImperativeHandle(ref, () => ({
      focus() {},
      post(json) {
        const message: ToPage = JSON.parse(json);
        page.posted.push(message);
        if (message.type === 'load') page.loaded.push(message.text);
      },
    }));
    return null;
  },
}));

const at = { template: 'Home', category: 'Roof' };
const TEXT = '<P>[textbox value:] and [textbox value:] [dropdown a]';
/**
 * The middle value is the one that the options list does not show, which lets a test check that it
 * survives an edit.
 */
const entry = (id: string) => ({
  dropdown_uuid: id,
  selected_value: 'C',
  dropdowns_values: ['A', 'B-XXX', 'C'],
});

async function open(route: 'IntroductoryText' | 'IntroductoryTextView') {
  // The spy has to be in place before the screens are shown, as toBackground calls the listeners
  // that they register.
  const onActive = vi.spyOn(device, 'onActive');
  const roof = category('Roof', [], {
    introductory_text: TEXT,
    introductory_text_dropdowns: [entry('a'), entry('b')],
  });
  const { navigation } = await showReportScreens(
    { CategoryList: () => null, IntroductoryText, IntroductoryTextView },
    { report: reportOf([template('Home', [roof])]) },
  );
  act(() => navigation.navigate(route, { at }));
  // Drops what was recorded earlier, because the object is shared by all tests here.
  page.loaded = [];
  page.posted = [];
  return {
    route: () => navigation.getCurrentRoute()?.name,
    toBackground: () => act(async () => onActive.mock.calls.map(([listener]) => listener(false))),
  };
}

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const stored = () => findCategory(documents.peekDocument(GUID)!, at)!;
/**
 * Changes the category in the document directly, behind the open screen, as a sync would.
 */
const pull = (fields: Partial<ReportCategory>) =>
  act(() =>
    documents.editDocument(
      GUID,
      changeCategory(at, (old) => ({ ...old, ...fields })),
    ),
  );

test('an editor that is left unchanged, also before its page has loaded, saves nothing', async () => {
  const { route } = await open('IntroductoryText');
  const before = await reportOnDisk(GUID);
  // The page has not sent "ready" at this point, so the editor is left before any text was loaded.
  press('Back');
  await waitFor(() => expect(route()).toBe('CategoryList'));
  expect(documents.peekDocument(GUID)).toEqual(before.report);
});

test('options are saved at once with the hidden ones in place, and what a pull brought stays', async () => {
  // Answers an alert at once by pressing its last button.
  vi.spyOn(notices, 'alert').mockImplementation((_, __, buttons) => buttons?.at(-1)?.onPress?.());
  const { route } = await open('IntroductoryText');
  page.says({ type: 'ready' });
  const newerEntry = { ...entry('b'), selected_value: 'A' };
  await pull({ introductory_text: 'Newer', introductory_text_dropdowns: [entry('a'), newerEntry] });
  // The pull changed the stored text, but the open editor keeps the one it was given.
  expect(page.loaded).toEqual([TEXT]);

  page.says({ type: 'openDropdown', id: 'a' });
  // Three values are stored and two are shown.
  expect(screen.getAllByRole('radio').map((row) => row.textContent)).toEqual(['A', 'C']);
  press('Edit options');
  // Option 2 on screen is C, which is third in the stored list. Deleting by the visible position
  // would remove B-XXX instead.
  fireEvent.click(screen.getByLabelText('Delete option 2'));
  press('SAVE');
  // C was also the selected value, so the selection becomes empty. The other entry keeps the
  // pulled value A, which shows that just the edited dropdown is written.
  expect(stored().introductory_text_dropdowns).toEqual([
    { dropdown_uuid: 'a', selected_value: '', dropdowns_values: ['A', 'B-XXX'] },
    newerEntry,
  ]);
  press('Close');
  press('Back');
  await waitFor(() => expect(route()).toBe('CategoryList'));
  // The text was not touched in the editor, so leaving must not write the old one over the pulled
  // one.
  expect(stored().introductory_text).toBe('Newer');
});

test('the editor saves in the background, and stays open when a save fails', async () => {
  const alert = vi.spyOn(notices, 'alert').mockImplementation(() => {});
  const { route, toBackground } = await open('IntroductoryText');
  page.says({ type: 'change', text: 'One' });
  await toBackground();
  expect(stored().introductory_text).toBe('One');

  page.says({ type: 'change', text: 'Two' });
  // A phone has ended the page's process.
  page.says({ type: 'ready' });
  // The page gets the unsaved draft, neither the stored "One" nor the text from the opening.
  expect(page.loaded).toEqual(['Two']);
  // Fails a single save; the second press of Back reaches the real function again and succeeds.
  vi.spyOn(documents, 'editDocument').mockRejectedValueOnce(new documents.NotStoredError('full'));
  press('Back');
  await waitFor(() => expect(alert).toHaveBeenCalled());
  expect(route()).toBe('IntroductoryText');
  press('Back');
  await waitFor(() => expect(route()).toBe('CategoryList'));
  expect(stored().introductory_text).toBe('Two');
});

test('the view sets typed values in the newest text, and shows that once the box is left', async () => {
  const { toBackground } = await open('IntroductoryTextView');
  const box = (value: string) => `[textbox id:new;value:${value};label:;class:narrative-input]`;
  const typed = (value: string) => `<p>${box(value)} and [textbox value:] [dropdown a]</p>`;
  page.says({ type: 'inTextBox', isInside: true });
  page.says({ type: 'change', text: typed('1') });
  // The stored text changes while the user is still in the box, so it no longer matches what the
  // page shows.
  await pull({ introductory_text: `Newer${TEXT}` });
  await toBackground();
  page.says({ type: 'change', text: typed('12') });
  // The document has changed by the pull and by the background save, yet no text is loaded while
  // the box is in use.
  expect(page.loaded).toEqual([]);

  page.says({ type: 'inTextBox', isInside: false });
  // The page reported its own markup with a small <p> and a closing tag, but the result keeps the
  // stored <P> and the pulled "Newer". Only the box is taken over, with its last value 12.
  const expected = `Newer<P>${box('12')} and [textbox value:] [dropdown a]`;
  await waitFor(() => expect(page.loaded.at(-1)).toBe(expected));
  expect(stored().introductory_text).toBe(expected);
});

test('an order that comes before the page has its text is carried out afterwards', async () => {
  await open('IntroductoryText');
  const orders = () => page.posted.filter(({ type }) => type === 'action');
  press('Bold');
  page.says({ type: 'ready' });
  // "ready" brings the page its text, but the waiting order is held back until the page says that
  // it has loaded it.
  expect(orders()).toEqual([]);
  page.says({ type: 'loaded' });
  // A second "loaded" must not carry the order out again, as bold applied twice would be off.
  page.says({ type: 'loaded' });
  expect(orders()).toEqual([{ type: 'action', action: 'bold' }]);
});
