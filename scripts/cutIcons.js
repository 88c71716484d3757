// Cuts the icon fonts and their maps down to the icons that the sources name. metro.config.js runs it and
// puts the result into release builds; the development server and the tests use the whole fonts.
const { existsSync, mkdirSync, readFileSync, readdirSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');

const root = join(__dirname, '..');
const whole = join(root, 'node_modules/@expo/vector-icons/build/vendor/react-native-vector-icons');
const target = join(root, 'assets/icons');

const sources = ['src', 'report_writer', 'workbench']
  .flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true }).map((file) => join(root, folder, file)),
  )
  .filter((file) => /\.tsx?$/.test(file))
  .map((file) => readFileSync(file, 'utf8'))
  .join('\n');

async function cut(set) {
  const codes = require(join(whole, 'glyphmaps', `${set}.json`));
  const names = [...sources.matchAll(new RegExp(`['"]${set}/([\\w-]+)['"]`, 'g'))].map(([, name]) => name);
  const used = Object.fromEntries(names.sort().map((name) => [name, codes[name]]));
  const map = join(target, `${set}.json`);
  if (existsSync(map) && readFileSync(map, 'utf8') === JSON.stringify(used)) return;
  const characters = String.fromCodePoint(...Object.values(used).filter(Boolean));
  const font = readFileSync(join(whole, 'Fonts', `${set}.ttf`));
  writeFileSync(
    join(target, `${set}.ttf`),
    await require('subset-font')(font, characters, { targetFormat: 'truetype' }),
  );
  // Last, since an unchanged map means that the font is up to date.
  writeFileSync(map, JSON.stringify(used));
}

mkdirSync(target, { recursive: true });
void (async () => {
  for (const set of ['Ionicons', 'MaterialCommunityIcons', 'MaterialIcons']) await cut(set);
})();
