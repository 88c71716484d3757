/*
 * Runs the line screen as a whole, with its cards, form and library, against a sample report in
 * the store and on disk. `open` draws a line with the three comments A, B and C, and the small
 * helpers below it find cards, press buttons and type. Most checks read the document and not just
 * the screen, since they are about when drafts, moves and forms get saved. Downloads, uploads, the
 * web page and the media strip are replaced, and the strip's replacement records which cards were
 * drawn.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { device } from '@/platform/device';
import { testDevice } from '@/platform/device/index.node';
import { notices } from '@/platform/notices';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { category, comment, GUID, line, reportOf, template } from '../../../tests/support/sampleReport';
import { reportOnDisk } from '../../../tests/support/storedReport';
import { runStatements } from '../../database/db';
import { insertStatement } from '../../database/statements';
import { changeComment, changeLine } from '../../document/change';
import { findComment, findLine, type Place } from '../../document/find';
import { shownComments } from '../../document/narrative/changes';
import type { LineComment } from '../../document/types';
import { setWorkMode } from '../../foundation/workMode';
import { GetTemplateData } from '../../library/masterTemplates';
import * as documents from '../../reports/documents';
import { documentOf } from '../../store/hooks';
import { SyncNarrativeComments } from '../../sync/send/libraryOutbox';
import { LineItemDetails } from '../LineDetails/LineItemDetails';

// Whole screens and a database run in each test, so the limit is raised to 30 seconds.
vi.setConfig({ testTimeout: 30_000 });
vi.mock('@/platform/WebPage', () => ({ WebPage: () => null }));
// Opening the screen and the library starts this download; here it just reports success.
vi.mock('../../sync/downloads', () => ({ GetTemplatesRW: async () => true }));
// A bare spy: the last test counts its calls, and nothing is sent.
vi.mock('../../sync/send/libraryOutbox', () => ({ SyncNarrativeComments: vi.fn() }));
/**
 * Vitest moves `vi.mock` above the other code, so a plain constant would not exist yet when the
 * factory refers to it. `vi.hoisted` moves the list up as well.
 */
const drawn = vi.hoisted((): string[] => []);
vi.mock('../../Components/media/MediaStrip', () => ({
  // Draws nothing and notes the uuid of its comment at each draw. Just open cards have a strip,
  // which is why the sample comments are expanded.
  MediaStrip: ({ target }: { target: { at: Place } }) => void drawn.push(String(target.at.comment)),
}));
// A test that fails halfway would otherwise leave its fake timers and spies to the next one.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const at = { template: 'Story', category: 'Outside', line: 'Deck' };

/**
 * The spy on `onActive` must be set before the screen is drawn, as the listeners are registered
 * then. `toBackground` calls them with false. `first` overrides fields of comment A; B and C stay
 * plain.
 */
async function open(first: Partial<LineComment>) {
  const onActive = vi.spyOn(device, 'onActive');
  const comments = [
    comment('A', { title: 'A', is_expanded: 1, ...first }),
    ...['B', 'C'].map((title) => comment(title, { title, is_expanded: 1 })),
  ];
  const report = reportOf([
    template('Story', [category('Outside', [line('Deck', { comments })])], {
      is_narrative_template: 1,
      master_template_guid: 'master',
    }),
  ]);
  const { store, unmount } = await showReportScreens({ LineItemDetails }, { params: { at }, report });
  // Reads the store at each call, so a test can call it again after an edit without keeping an old
  // document.
  const now = () => documentOf(store.getState());
  return {
    now,
    unmount,
    stored: () => findComment(now(), { ...at, comment: 'A' }),
    toBackground: () => act(async () => onActive.mock.calls.map(([listener]) => listener(false))),
  };
}

/**
 * The card's label is its title, so the name is that title.
 */
const card = (name: string) => within(screen.getByRole('group', { name }));
/**
 * Takes the first match, since several cards, or the sheet itself, can hold buttons of the same
 * name.
 */
const press = (name: string, where: Pick<typeof screen, 'getAllByRole'> = screen) =>
  fireEvent.click(where.getAllByRole('button', { name })[0] as HTMLElement);
/**
 * `index` counts through the whole screen in page order, not within a card, so it shifts when a
 * field is added before it.
 */
const box = (name: string, index = 0) => screen.getAllByRole('textbox', { name })[index] as HTMLInputElement;
const type = (input: HTMLElement, value: string) => fireEvent.change(input, { target: { value } });
/**
 * Changes the text of A past the screen, as a download would while the user is typing.
 */
const pull = (comment_text: string) =>
  act(() =>
    documents.editDocument(
      GUID,
      changeComment({ ...at, comment: 'A' }, (old) => ({ ...old, comment_text })),
    ),
  );

test('each field commits its draft once: on collapsing, in the background, before the form opens', async () => {
  const text = '[textbox id:a;value:] [textbox id:b;value:] [dropdown d]';
  const { stored, toBackground } = await open({ comment_text: text });
  // A semicolon ends the value in the text's own marker, so the typed one is dropped: the field
  // shows 'second' and the text gets 'value:second;' with a single one.
  type(box('Text input', 1), 'second;');
  // A new box in front moves field b from index 1 to 2. The draft has to follow the id of its
  // field and not its position, and the text that came in must survive the commit too.
  await pull(`[textbox id:new;value:theirs] ${text}`);
  expect(box('Text input', 2).value).toBe('second');
  press('Collapse', card('A'));
  await waitFor(() => expect(stored()?.comment_text).toMatch(/theirs.*id:b;value:second;/));

  // Puts the empty values back. If the draft of field b were committed a second time, the text
  // would no longer equal `text` in the check after going to the background.
  await pull(text);
  press('Expand', card('A'));
  await screen.findByRole('textbox', { name: 'Dropdown' });
  type(box('Dropdown'), 'my own');
  await toBackground();
  expect(stored()).toMatchObject({
    comment_text: text,
    comment_dropdowns: [{ dropdown_uuid: 'd', selected_value: 'my own' }],
  });

  type(box('Text input'), 'first');
  press('Edit comment', card('A'));
  // Checked without waiting: the draft must be in the document by the time the press returns,
  // because the form reads it on opening.
  expect(stored()?.comment_text).toContain('id:a;value:first;');
});

test('before a reload a draft is saved with its line break, and the page is held until it is on disk', async () => {
  const { stored } = await open({ comment_text: '<p>[textbox id:a;value:]</p>' });
  // True means that the page asks to stay. Without a draft the first call has to give false.
  const isHeld = () => act(async () => testDevice.unload());
  expect(await isHeld()).toBe(false);
  // The second round overwrites the first and has a line break, which must come back in the field
  // after it went through the stored HTML text.
  for (const text of ['first', 'north\nsouth']) {
    type(box('Text input'), text);
    expect(await isHeld()).toBe(true);
    // The page may go once the write has finished. Only then is the report on disk compared with
    // the one in the store.
    await waitFor(() => expect(testDevice.unload()).toBe(false));
    expect(findComment((await reportOnDisk(GUID)).report, { ...at, comment: 'A' })).toEqual(stored());
    expect(box('Text input').value).toBe(text);
  }
});

test('three moves make one save, and leaving saves a waiting one', async () => {
  const { now, unmount } = await open({});
  const editDocument = vi.spyOn(documents, 'editDocument');
  // Faked after the screen is open, and just the two timeout functions, so the rest of the clock
  // runs on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // The order goes from A, B, C to A, C, B, then C, A, B and at last C, B, A.
  for (const name of ['C', 'C', 'B']) {
    press('Move up', card(name));
    // Two seconds after each move are too short for a save, and each move starts the wait again:
    // six seconds pass without one. The third second after the last move brings it.
    act(() => vi.advanceTimersByTime(2000));
  }
  expect(editDocument).not.toHaveBeenCalled();
  act(() => vi.advanceTimersByTime(1000));
  expect(editDocument).toHaveBeenCalledOnce();
  expect(shownComments(now(), at)).toEqual(['C', 'B', 'A']);

  press('Move down', card('C'));
  // No time passes between the move and leaving, so the save must come from leaving and not from
  // the timer.
  unmount();
  expect(shownComments(now(), at)).toEqual(['B', 'C', 'A']);
});

test('on the open screen a pull moves no card, a new one heads the list, and a removed one comes back in its place', async () => {
  const { now } = await open({});
  const shown = () => screen.getAllByRole('group').map((group) => group.getAttribute('aria-label'));
  // Replaces the line's whole list of comments, in the order given, past the screen.
  const sorted = (...comments: LineComment[]) =>
    act(() =>
      documents.editDocument(
        GUID,
        changeLine(at, (old) => ({ ...old, comments })),
      ),
    );
  const [a, b, c] = findLine(now(), at)!.comments as [LineComment, LineComment, LineComment];
  press('Add to report', card('C'));
  // The document now has the order C, A, new, B. The screen keeps A, B, C as they stood and puts
  // the unknown comment first.
  await sorted(c, a, comment('new', { title: 'new' }), b);
  expect(shown()).toEqual(['new', 'A', 'B', 'C']);
  // A is marked as deleted but stays in the list, and its card goes. When the mark is gone it has
  // to return between 'new' and B, not at the top like a new comment.
  await sorted(c, { ...a, is_deleted: 1 }, comment('new', { title: 'new' }), b);
  expect(shown()).toEqual(['new', 'B', 'C']);
  await sorted(c, a, comment('new', { title: 'new' }), b);
  expect(shown()).toEqual(['new', 'A', 'B', 'C']);
});

test('the form keeps its input after a failed save, and saves once for two presses', async () => {
  const { now, stored } = await open({ tags: [{ id: 1, name: 'Roof', color: '#000' }] });
  const toast = vi.spyOn(notices, 'toast');
  // Just the first call fails; later ones reach the real function.
  const editDocument = vi.spyOn(documents, 'editDocument').mockRejectedValueOnce(new Error('Disk full'));
  press('Edit comment', card('A'));
  type(box('Title'), 'Rot');
  press('SAVE');
  await waitFor(() => expect(toast).toHaveBeenCalledWith('This change could not be saved.', 'long'));
  // Waits until both SAVE buttons have stopped being busy, as a press during the first save would
  // not count as a new try.
  await waitFor(() => expect(screen.getAllByRole('button', { name: 'SAVE', busy: false })).toHaveLength(2));
  press('SAVE');
  press('SAVE');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  // One call for the failed save and one for the two presses that followed.
  expect(editDocument).toHaveBeenCalledTimes(2);
  expect(stored()?.title).toBe('Rot');
  // Still three: the retry changed A and did not add a copy.
  expect(findLine(now(), at)?.comments).toHaveLength(3);
});

test('a filled field draws only its own card again', async () => {
  const { stored } = await open({ comment_text: '[dropdown d]' });
  // Forgets the draws of the opening, so that what follows comes from the filled field alone.
  drawn.length = 0;
  type(box('Dropdown'), 'my own');
  fireEvent.blur(box('Dropdown'));
  await waitFor(() => expect(stored()?.comment_dropdowns).toHaveLength(1));
  // One entry means that A was drawn once and that B and C, though open as well, were not drawn.
  expect(drawn).toEqual(['A']);
});

test('a preset comment says that it is not in the report, and is added by its card or from the library', async () => {
  const { stored, now } = await open({ title: 'A', comment_text: '<p>Sound.</p>' });
  // The library entries have the uuids of comments that already stand on the line, so adding one
  // must find its comment there and not add a second.
  const library = ['A', 'B'].map((uuid) =>
    insertStatement('Comments', { uuid, isDeleted: 0, data: JSON.stringify({ uuid, title: uuid }) }),
  );
  await runStatements(library);
  press('Edit comment', card('A'));
  // The comment is on the line but not in the report, so there is nothing to remove yet. The
  // button appears below, after the comment was added.
  expect(screen.queryByRole('button', { name: 'REMOVE FROM REPORT' })).toBeNull();
  press('Close');

  card('A').getByText('Not in the report');
  press('Add to report', card('A'));
  await waitFor(() => expect(card('A').queryByText('Not in the report')).toBeNull());
  // Adding by the card sets the mark and leaves the text as it was.
  expect(stored()).toMatchObject({ is_selected: 1, comment_text: '<p>Sound.</p>' });
  press('Edit comment', card('A'));
  await screen.findByRole('button', { name: 'REMOVE FROM REPORT' });
  press('Close');

  press('COMMENT LIBRARY');
  const row = (name: string) => screen.findByRole('checkbox', { name });
  // A was added above and its row is locked. B is on the line too, but not in the report, so its
  // row can still be ticked.
  expect((await row('A')).getAttribute('aria-disabled')).toBe('true');
  fireEvent.click(await row('B'));
  press('ADD ( 1 )');
  await waitFor(() => expect(card('B').queryByText('Not in the report')).toBeNull());
  // B keeps its place. Being taken from the library does not move it to the top as it would a
  // comment new to the line.
  expect(shownComments(now(), at)).toEqual(['A', 'B', 'C']);
  card('C').getByText('Not in the report');
});

test('"Save to template" puts an unchosen copy into the template on the phone; "Save to library" uploads at once', async () => {
  const { now } = await open({});
  // The guid is the one that the report's template names as its master. The line Deck starts empty
  // here, so a comment found in it later can only be the copy.
  const master = { guid: 'master', categories: [category('Outside', [line('Deck', { comments: [] })])] };
  await runStatements([
    insertStatement('Templates', { uuid: 'master', deleted: 0, data: JSON.stringify(master) }),
    insertStatement('Tags', { data: JSON.stringify({ id: 1, name: 'Roof', color: '#000' }) }),
  ]);
  press('+ NEW COMMENT');
  type(box('Title'), 'Rot');
  fireEvent.click(screen.getByRole('combobox', { name: /^Tags/ }));
  fireEvent.click(await screen.findByRole('option', { name: 'Roof' }));
  fireEvent.keyDown(document, { key: 'Escape' });
  const tick = await screen.findByRole('checkbox', { name: 'Save to template' });
  // The click is repeated until the tick holds, as the box may not take it at first while the
  // master template is being read.
  await waitFor(() => {
    fireEvent.click(tick);
    expect(tick.getAttribute('aria-checked')).toBe('true');
  });
  fireEvent.click(screen.getByRole('checkbox', { name: 'Save to library' }));
  act(() => setWorkMode(true));
  press('SAVE');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(SyncNarrativeComments).toHaveBeenCalledOnce();
  // The first in the list, since a new comment goes to the top of the line.
  const saved = findLine(now(), at)?.comments?.[0];
  expect(saved).toMatchObject({ title: 'Rot', is_selected: 1, add_to_template: true });
  // The copy has the uuid of the comment in the report and its tag, but is not selected, while the
  // one in the report is.
  expect((await GetTemplateData('master'))?.categories?.[0]?.lines?.[0]?.comments).toMatchObject([
    { uuid: saved?.uuid, title: 'Rot', tags: [{ name: 'Roof' }], is_selected: 0 },
  ]);
});
