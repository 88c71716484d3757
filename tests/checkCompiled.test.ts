/*
 * Hands `findPassedOver` small components as source text and compares the messages it returns,
 * with an empty list when there is nothing to report.
 */
import { createRequire } from 'node:module';
import { expect, test } from 'vitest';

const { findPassedOver } = createRequire(import.meta.url)('../scripts/checkCompiled.js');

test('the lint names a component that the React Compiler passes over, with the line and the cause', () => {
  const withRef = (line: string) =>
    `import { useRef } from 'react';\nexport function Name({ name }: { name: string }) {\n  const last = useRef(name);\n  ${line}\n  return <p ref={last}>{name}</p>;\n}\n`;
  expect(findPassedOver('src/Name.tsx', withRef(''))).toEqual([]);
  // The inserted line is the fourth of the source, after the import, the function and `useRef`,
  // hence `:4`.
  expect(findPassedOver('src/Name.tsx', withRef('last.current = name;'))).toEqual([
    'src/Name.tsx:4  Cannot access refs during render',
  ]);
});

test('the lint names a component that reads the clock while it renders, and no press that does', () => {
  const withClock = (line: string) =>
    `export function Age({ date }) {\n  ${line}\n  return <p onClick={() => console.log(dayjs())}>{text}</p>;\n}\n`;
  // `dayjs(date)` takes a given date, and the `dayjs()` in `onClick` runs on a press, so neither
  // is reported.
  expect(findPassedOver('src/Age.tsx', withClock('const text = dayjs(date).format();'))).toEqual([]);
  for (const clock of ['dayjs()', 'new Date()', 'Date.now()'])
    expect(findPassedOver('src/Age.tsx', withClock(`const text = String(${clock});`))).toEqual([
      'src/Age.tsx:2  Reads the clock while rendering; use `useNow`',
    ]);
});
