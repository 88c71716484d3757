import { posix } from 'node:path';

/**
 * The layers, from the bottom up. A folder imports from itself and from the rows above its own; folders of one
 * row do not know each other. docs/architecture.md says what lives where.
 */
const APP = [
  ['platform'],
  ['foundation', 'styles'],
  ['components', 'database'],
  ['session'],
  ['people'],
  ['orders', 'figures'],
  ['calendar'],
  ['sync'],
  ['store'],
  ['navigation'],
  ['screens'],
  ['root'],
].map((row) => row.map((folder) => `src/${folder}`));

const REPORT_WRITER = [
  ['foundation'],
  ['api', 'database'],
  ['document'],
  ['reports'],
  ['media', 'library'],
  ['sync'],
  ['store'],
  ['navigation', 'Assets'],
  ['Components'],
  ['Screens'],
  ['Root'],
  ['index.tsx'],
].map((row) => row.map((folder) => `report_writer/${folder}`));

const SHARED = ['src/platform', 'src/foundation', 'src/styles', 'src/components'];
const DRAWING = ['react', 'react-redux', 'src/components'];
const rows = (table: string[][], first: string, last: string) => {
  const all = table.flat();
  return all.slice(all.indexOf(first), all.indexOf(last) + 1);
};

/** What the order of the layers would allow, and is forbidden all the same. */
const BANS: { folders: string[]; never: string[] }[] = [
  { folders: rows(APP, 'src/database', 'src/sync'), never: DRAWING },
  { folders: rows(REPORT_WRITER, 'report_writer/foundation', 'report_writer/sync'), never: DRAWING },
  { folders: ['src/navigation', 'src/screens'], never: ['src/database'] },
  { folders: ['report_writer/Components', 'report_writer/Screens'], never: ['report_writer/database'] },
];

/** The report writer's two entry points, and who may use them. */
const ENTRIES: Record<string, string[]> = {
  '@field-app/report-writer': ['src/root'],
  '@field-app/report-writer/sync': ['src/sync', 'src/store'],
};

const OURS = /^(src|report_writer|dev_server|e2e|bench|workbench|tests)\//;
const folderOf = (path: string) => path.split('/').slice(0, 2).join('/');
const rowOf = (table: string[][], folder: string) => table.findIndex((row) => row.includes(folder));

/** Static imports, types, re-exports and `import()`. */
export const importsOf = (source: string): string[] =>
  [...source.matchAll(/(?:\bfrom|\bimport|\brequire)\s*\(?\s*'([^'\n]+)'/g)].map(
    ([, name]) => name as string,
  );

export function mayImport(file: string, name: string): boolean {
  const from = folderOf(file);
  const path = name.startsWith('.') ? posix.join(posix.dirname(file), name) : name.replace(/^@\//, 'src/');
  const isOurs = OURS.test(path);
  const to = isOurs ? folderOf(path) : path;
  if (file.startsWith('dev_server/')) return isOurs ? path.startsWith('dev_server/') : !(name in ENTRIES);

  const table = file.startsWith('src/') ? APP : REPORT_WRITER;
  const row = rowOf(table, from);
  if (row < 0) return false;
  if (to === from) return true;
  // A test may set its stage with whatever it needs, within its own side.
  const isTest = /\.test\.tsx?$/.test(file);
  if (isTest && (to === 'tests/support' || (table === REPORT_WRITER && rowOf(table, to) >= 0))) return true;
  if (name in ENTRIES) return Boolean(ENTRIES[name]?.includes(from));
  if (!isTest && BANS.some(({ folders, never }) => folders.includes(from) && never.includes(to)))
    return false;
  if (!isOurs) return true;
  if (table === REPORT_WRITER && SHARED.includes(to)) return true;
  return rowOf(table, to) >= 0 && rowOf(table, to) < row;
}
