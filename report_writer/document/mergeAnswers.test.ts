/*
 * Checks how the answers of an option list are put right after a merge. The merge can take `data`
 * from one side while it settles the options one by one, so a ticked option and the list of
 * answers may disagree. `mergeAnswers` gets the two reports from before the merge and then the
 * merged one, and mends `data`. A row of `CASES` gives the list on both sides, the expected
 * answers and whether there was anything to mend.
 */
import { expect, test } from 'vitest';
import { category, control, line, reportOf, template } from '../../tests/support/sampleReport';
import { findControl } from './find';
import { MergeInspectionTemplateData } from './merge';
import { mergeAnswers } from './mergeAnswers';
import type { ControlOption, Report } from './types';

const TILES = { template: 'Home', category: 'Roof', line: 'Tiles' };
/**
 * The minute must be one digit, because the zero before it is fixed.
 */
const at = (minute: number) => `2026-01-01 10:0${minute}:00`;

/** A list with its stamp and `data`. Options are written as "+A 2": ticked, and changed in minute 2; "=B" is a new text. */
function list(minute: number, data: string[], ...options: string[]): Report {
  const values = options.map((text): ControlOption => {
    // Without a text after "=" the value falls back to the uuid: "+A 2" is option A with the text
    // A, while "+A=C 1" keeps the uuid A and has the text C.
    const [, sign, uuid = '', value = uuid, stamp] = /^([+-])(\w+)(?:=(\w+))? (\d)$/.exec(text) ?? [];
    return { uuid, value, is_selected: sign === '+', is_deleted: 0, updated_at: at(Number(stamp)) };
  });
  // The list has a stamp of its own beside those of its options, so a row can have a later list
  // that lacks a tick.
  const tiles = control('Description', { data, values, updated_at: at(minute) });
  return reportOf([template('Home', [category('Roof', [line('Tiles', { line_input_controls: [tiles] })])])]);
}

const dataOf = (report: Report) => findControl(report, TILES, { type: 'Description' })?.data;

// biome-ignore format: one case a row
const CASES: [what: string, local: Report, server: Report, data: string[], isSent: boolean][] = [
  ['the later list lacks our tick', list(1, ['A'], '+A 1', '-B 0'), list(2, ['B'], '+A 1', '+B 2'), ['B', 'A'], true],
  ['ours is the later list', list(2, ['B'], '-A 0', '+B 2'), list(2, ['B'], '+A 1', '+B 2'), ['B', 'A'], true],
  ['a new option comes with its tick', list(2, ['B'], '+B 2'), list(2, ['B'], '+B 2', '+A 1'), ['B', 'A'], true],
  ['the later list has what we unticked', list(1, [], '-A 1', '-B 0'), list(2, ['A', 'B'], '-A 1', '+B 2'), ['B'], true],
  ['a colleague has renamed one of ours', list(2, ['A', 'B'], '+A 0', '+B 2'), list(2, ['A', 'B'], '+A=C 1', '+B 2'), ['B', 'C'], true],
  ['a colleague has unticked ours', list(1, ['A'], '+A 1', '-B 0'), list(2, ['B'], '-A 2', '+B 2'), ['B'], false],
  ['only the order differs', list(1, ['A', 'B'], '+A 1', '+B 1'), list(1, ['B', 'A'], '+A 1', '+B 1'), ['B', 'A'], false],
  ['two ticks fall in one second', list(1, ['A'], '+A 1'), list(1, [], '-A 1'), [], false],
  ['a template has a tick of its own', list(1, ['B'], '+A 0', '+B 1'), list(2, [], '+A 0', '-B 2'), [], false],
  ['an import has kept the ticks, but not the answers', list(0, [], '-A 0'), list(1, [], '+A 1'), [], false],
  ['a text has no option', list(1, ['A', 'Other'], '+A 1'), list(2, ['A', 'Other'], '+A 1'), ['A', 'Other'], false],
  ['the later list has the old name of one that we renamed', list(1, ['C'], '+A=C 1', '-B 0'), list(2, ['A', 'B'], '+A=C 1', '+B 2'), ['B', 'C'], true],
  ['the later list has a text that each of us unticked once', list(1, ['C'], '+A=C 0', '-B=C 1'), list(2, ['C'], '-A=C 2', '-B=C 1'), [], true],
  ['the ticked one of two options with our text has another now', list(1, ['A'], '-A 0', '+B=A 1'), list(1, ['A'], '-A 0', '-B=C 2'), [], true],
  ['one of two options with our text is unticked', list(1, ['C'], '+A=C 0', '+B=C 0'), list(2, ['C'], '-A=C 2', '+B=C 0'), ['C'], false],
  ['the text of one that a colleague unticked is the old name of one that we renamed', list(1, ['C'], '+A=C 1', '+B=C 1'), list(2, ['D'], '-A=D 2', '+B=C 1'), ['C'], true],
];

test.each(CASES)('%s', (_, local, server, data, isSent) => {
  const merged = MergeInspectionTemplateData(local, server);
  // In the first row the service's list is the later one, so the merge gives B. Option A is still
  // ticked on both sides but has no answer there, so it is added behind: B, A.
  const ticked = mergeAnswers(local, server)(merged);
  expect(dataOf(ticked)).toEqual(data);
  // A new report object is the sign that answers were changed. Where the merge was right already,
  // as when only the order differs, the merged report itself must come back.
  expect(ticked !== merged).toBe(isSent);
});

test("gaps in the service's lists keep nothing from being merged", () => {
  const server = list(2, ['B'], '+A 1', '+B 2');
  const [home] = server.inspectiontemplates;
  const [roof] = home!.categories!;
  const [tiles] = roof!.lines!;
  const [control] = tiles!.line_input_controls!;
  // Puts a null at the end of the options, controls, lines and categories of the service's report.
  // The reports are otherwise those of the first row, so the same answers are expected.
  for (const nodes of [control!.values, tiles!.line_input_controls, roof!.lines, home!.categories])
    (nodes as unknown[]).push(null);
  const local = list(1, ['A'], '+A 1', '-B 0');
  expect(dataOf(mergeAnswers(local, server)(MergeInspectionTemplateData(local, server)))).toEqual(['B', 'A']);
});
