import { expect, test } from 'vitest';
import { readHtml } from './htmlBlocks';

/** A block a line: its marker, its texts joined. */
const lines = (html: string) =>
  readHtml(html).map(({ marker, runs, kind }) =>
    [marker, kind === 'line' ? '---' : runs.map(({ text }) => text).join('')].filter(Boolean).join(' '),
  );

test.each([
  ['paragraphs and breaks', '<p>One<br>two</p>\n <p> three </p>', ['One\ntwo', 'three']],
  [
    'lists inside lists',
    '<ul><li>a</li><li></li><li>b<ol><li>c</li><li>d</li></ol></li></ul><p>e</p>',
    ['• a', '• b', '1. c', '2. d', 'e'],
  ],
  ['tags that are left open', 'a <b>bold <i>both', ['a bold both']],
  ['unknown tags count for their text', '<x-note>a<font color="red"> b</font></x-note>', ['a b']],
  ['rules and entities', 'a &amp; b<hr>&lt;c&gt;', ['a & b', '---', '<c>']],
])('%s', (_, html, expected) => {
  expect(lines(html)).toEqual(expected);
});

test('nothing that a browser would run or load is left', () => {
  const html = `<script>alert(1)</script><style>p{}</style><img src=x onerror="alert(1)"><iframe src="//x"></iframe>
    <svg onload="alert(1)"><text>x</text></svg><a href="javascript:alert(1)">link</a>`;
  expect(readHtml(html)).toEqual([{ kind: 'text', depth: 0, runs: [{ text: 'link' }] }]);
});

test('a safe address stays with its text', () => {
  const [block] = readHtml('See <a href=" https://example.org/a ">the <b>list</b></a>');
  expect(block?.runs).toEqual([
    { text: 'See ' },
    { text: 'the ', href: 'https://example.org/a' },
    { text: 'list', bold: true, href: 'https://example.org/a' },
  ]);
});
