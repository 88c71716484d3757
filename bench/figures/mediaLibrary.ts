/*
 * Times the listing of all media in a large report, filtered and sorted with the newest first. The
 * report is prepared with one photo on each of its first lines. The bare form walks the same lines
 * and comments and collects their media items, without building entries or sorting.
 */
import { listOf } from '../../report_writer/document/find';
import { libraryOf } from '../../report_writer/document/mediaLibrary/entries';
import { filtered } from '../../report_writer/document/mediaLibrary/filters';
import type { InputControl, MediaItem, Report } from '../../report_writer/document/types';
import { control, largeReport, photo } from '../../tests/support/sampleReport';
import { figure } from '../figure';

function withPhotos(count: number): Report {
  const report = largeReport(5);
  const lines = report.inspectiontemplates[0]?.categories?.flatMap(({ lines = [] }) => lines) ?? [];
  lines.forEach((line, index) => {
    // The minutes run from 10 to 59 in mixed order, so the sort has work to do: index 3 gives 31
    // and index 8 gives 16. They repeat after 50 photos, so many share a time.
    const created_at = `2026-01-01 10:${10 + ((index * 7) % 50)}:00`;
    const data = index < count ? [photo(`p${index}`, { created_at })] : [];
    line.line_input_controls = [control('Media', { data }), control('Rating')];
  });
  // The round trip through JSON leaves plain data in which no two places share an object.
  return JSON.parse(JSON.stringify(report));
}

export const library = figure({
  name: 'Media library of 5 MB with 600 photos',
  prepare: () => withPhotos(600),
  work: (report) => filtered(libraryOf(report), { kind: 'All', usage: 'All', sort: 'Newest' }),
  bare(report) {
    const items: MediaItem[] = [];
    const collect = (controls: InputControl[] = []) => {
      for (const { type, data } of controls) if (type === 'Media') items.push(...listOf<MediaItem>(data));
    };
    for (const { categories = [] } of report.inspectiontemplates)
      for (const { lines = [] } of categories)
        for (const { line_input_controls, comments = [] } of lines) {
          collect(line_input_controls);
          for (const comment of comments) collect(comment.comment_input_controls);
        }
    return items;
  },
  times: 200,
});
