/*
 * Checks the imports of the real source files against `mayImport`, then tries sample imports that
 * it must refuse.
 */
import { globSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { importsOf, mayImport } from './layers';

test('every import keeps to the layers', () => {
  // `mayImport` splits paths at `/`, so Windows separators are replaced first.
  const files = globSync('{src,report_writer,dev_server}/**/*.{ts,tsx}').map((file) =>
    file.replaceAll('\\', '/'),
  );
  const wrong = files.flatMap((file) =>
    importsOf(readFileSync(file, 'utf8'))
      .filter((name) => !mayImport(file, name))
      .map((name) => `${file} imports ${name}`),
  );
  // A pattern that matches no files would leave `wrong` empty and pass, so the number of files is
  // checked as well.
  expect(files.length).toBeGreaterThan(100);
  expect(wrong).toEqual([]);
});

test.each([
  ['src/orders/fees/a.ts', "import type { A } from '../../store/slices';"],
  ['src/styles/a.ts', "export { a } from '@/foundation/logger';"],
  ['src/screens/Home/a.tsx', "await import('@/database/db');"],
  ['src/sync/a.ts', "import { useState } from 'react';"],
  ['src/screens/a.ts', "import '@field-app/report-writer/sync';"],
  ['src/root/a.ts', "import { a } from '../../report_writer/sync/sender';"],
  ['src/root/a.ts', "import { a } from '../../tests/support/phone';"],
  ['report_writer/Screens/a.tsx', "import { a } from '@/store/selectors';"],
  ['report_writer/document/a.ts', "import { a } from '../reports/documents';"],
  ['dev_server/src/a.ts', "import { a } from '../../src/foundation/lists';"],
])('%s may not say %s', (file, source) => {
  // Exactly one `false` is expected, so a source whose import `importsOf` misses gives `[]` and
  // fails too.
  expect(importsOf(source).map((name) => mayImport(file, name))).toEqual([false]);
});
