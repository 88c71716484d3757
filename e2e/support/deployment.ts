import { cpSync, mkdtempSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, relative } from 'node:path';
import { project } from './servers';

const SCRIPTS = '_expo/static/js/web';

/** A copy of the built app that a test can replace by later versions while pages are open. */
export function deployment() {
  const root = mkdtempSync(join(tmpdir(), 'app-'));
  cpSync(join(project, process.env.APP_FOLDER ?? 'dist'), root, { recursive: true });
  return {
    /** For `startServices`. */
    folder: relative(project, root),
    /** Every script gets another name, and the old ones are gone, as after a real deployment. */
    deploy(version: string) {
      const mark = version.replace(/\D/g, '').slice(-4).padStart(4, '0');
      const renamed = (text: string) =>
        text
          .replace(/-[0-9a-f]{4}([0-9a-f]{28}\.js)/g, `-${mark}$1`)
          .replace(/(\\"version\\":\\")[\d.]+/, `$1${version}`)
          .replace(/(const version = ')[^']+/, `$1${version}`);
      for (const name of readdirSync(join(root, SCRIPTS)))
        renameSync(join(root, SCRIPTS, name), join(root, SCRIPTS, renamed(name)));
      const texts = readdirSync(join(root, SCRIPTS)).map((name) => join(SCRIPTS, name));
      for (const name of ['index.html', 'sw.js', ...texts]) {
        const file = join(root, name);
        writeFileSync(file, renamed(readFileSync(file, 'utf8')));
      }
    },
    remove: () => rmSync(root, { recursive: true, force: true }),
  };
}
