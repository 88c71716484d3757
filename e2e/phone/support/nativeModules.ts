// Reads in the packages' Kotlin or Swift sources what each Expo module offers, so that the fakes cannot offer more.
import { execFileSync } from 'node:child_process';
import { globSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { ModuleSource, System, ViewSource } from './types.ts';

/** What lies between the brace at `from` and its partner; braces in strings and comments do not count. */
function block(text: string, from: number) {
  // A string or a line comment matches as one token, which carries the search past any brace
  // inside it. The search starts on the opening brace itself, so the depth is 1 after the first
  // match.
  const token = /"(?:\\.|[^"\\])*"|\/\/.*|[{}]/g;
  token.lastIndex = from;
  let depth = 0;
  for (let found = token.exec(text); found; found = token.exec(text)) {
    if (found[0] === '{') depth++;
    if (found[0] === '}' && --depth === 0)
      return { inner: text.slice(from + 1, found.index), end: found.index + 1 };
  }
  // Without a closing brace, the block runs to the end of the text.
  return { inner: text.slice(from + 1), end: text.length };
}

/**
 * The default lets a regex group that matched nothing give an empty list.
 */
const quoted = (text = '') => [...text.matchAll(/"([^"]+)"/g)].map(([, name]) => name!);

type Definition = ModuleSource & { props: string[] };

/**
 * The match ends with the opening brace, which is where block has to start.
 */
const NESTED = /\b(Class|View|RecyclableView|ExpoUIView)\s*(?:<[^>(]*>)?\s*\(([^)]*)\)\s*\{/g;
const ENTRY =
  /\b((?:Static)?(?:Async)?Function|Property|Constant|(?:Optional)?Prop|PropGroup)\s*(?:<[^(]*?>)?\s*\(\s*"([^"]+)"/g;

/** The usual form: `AsyncFunction("name") { … }`, with classes and views as blocks of their own. */
function readDefinition(text: string): Definition {
  const classes: ModuleSource['classes'] = {};
  const views: ViewSource[] = [];
  // A copy, because the function calls itself and a shared regex would lose its lastIndex to the
  // inner call.
  const nested = new RegExp(NESTED);
  // Gathers the text outside the nested blocks, so that a function of a class is not also counted
  // as one of the module.
  let own = '';
  let at = 0;
  for (let start = nested.exec(text); start; start = nested.exec(text)) {
    const { inner, end } = block(text, nested.lastIndex - 1);
    const [, kind, given = ''] = start;
    // Class("Player", …) gives Player, and so do Player::class and Player.self.
    const name = quoted(given)[0] ?? given.split(/::|\.self/)[0]!.trim();
    const part = readDefinition(inner);
    if (kind === 'Class') classes[name] = part;
    else views.push({ ...part, name: /\b(?:View)?Name\("([^"]+)"/.exec(inner)?.[1] ?? name });
    own += text.slice(at, start.index);
    at = end;
    // Goes on behind the closing brace; what is nested deeper was already read by the inner call.
    nested.lastIndex = end;
  }
  own += text.slice(at);
  const entries = [...own.matchAll(ENTRY)].map(([, kind, name]) => ({
    isProp: /Prop(Group)?$/.test(kind!),
    name: name!,
  }));
  // A constant whose name is not a literal can't be listed, so isOpen tells that the members may
  // be incomplete.
  return {
    members: entries.filter(({ isProp }) => !isProp).map(({ name }) => name),
    props: entries.filter(({ isProp }) => isProp).map(({ name }) => name),
    events: [...own.matchAll(/\bEvents\s*\(([^)]*)\)/g)].flatMap(([, names]) => quoted(names)),
    classes,
    views,
    isOpen: /\bConstants\b|\bConstant\((?!")/.test(own),
  };
}

const MARKED =
  /@JS(?:\s*\(([^)]*)\))?(?:\s*@[\w:]+(?:\([^)]*\))?|\s+(?:private|internal|public|override|suspend|static|final|nonisolated))*\s+(?:fun|func|val|var|let)\s+(\w+)/g;

/** The newer form: the mark `@JS` before each member of a class. */
const readMarks = (text: string) =>
  [...text.matchAll(MARKED)].map(([, given, name]) => quoted(given)[0] ?? name!);

/** A module's name and what it offers. Both forms may describe one module, even one class. */
function readModule(text: string, siblings: string[]): [string, ModuleSource] | undefined {
  const marked = /@ExpoModule\s*\(([\s\S]*?)\)\s*(?:(?:internal|public|final|open)\s+)*class\s+(\w+)/.exec(
    text,
  );
  const start = /ModuleDefinition\s*\{/.exec(text);
  // Most source files define no module, and the caller drops them.
  if (!marked && !start) return undefined;

  const inner = start ? block(text, start.index + start[0].length - 1).inner : '';
  const module = readDefinition(inner);
  const [, literal, constant] = /\bName\(\s*(?:"([^"]+)"|([\w.]+))/.exec(inner) ?? [];
  // Of Companion.NAME only NAME is kept, to find a line such as NAME = "ExpoThing" in the same
  // file. If there is none, the constant's own text serves as the name.
  const constantName = constant?.split('.').pop();
  const named = constantName && new RegExp(`${constantName}\\b[^="\\n]*=\\s*"([^"]+)"`).exec(text)?.[1];
  if (!marked) return [literal ?? named ?? constant ?? '', module];

  module.members.push(...readMarks(text));
  const classes = [...marked[1]!.matchAll(/(\w+)(?:::class|\.self)/g)].map(([, name]) => name!);
  // A class may be listed in the mark and also defined in the block; the set keeps its marked
  // members from being added twice.
  for (const name of new Set([...classes, ...Object.keys(module.classes)])) {
    // The class may stand in another file of the same folder. If none declares it, it adds no
    // marked members.
    const source = siblings.find((other) => new RegExp(`class\\s+${name}\\b`).test(other)) ?? '';
    module.classes[name] = { members: [...(module.classes[name]?.members ?? []), ...readMarks(source)] };
  }
  return [quoted(marked[1])[0] ?? marked[2]!.replace(/Module$/, ''), module];
}

interface Linked {
  projects?: { sourceDir: string }[];
  pods?: { podspecDir: string }[];
}

/** By the module's name: its members, classes (each with members) and views (each with props and events). */
export function readNativeModules(project: string, system: System): Record<string, ModuleSource> {
  const linking = join(project, 'node_modules/.bin/expo-modules-autolinking');
  const answer = execFileSync(process.execPath, [linking, 'resolve', '-p', system, '--json'], {
    cwd: project,
    encoding: 'utf8',
  });
  const { modules } = JSON.parse(answer) as { modules: Linked[] };
  // A pod described in its package's root has its sources in the ios folder below; one described
  // in ios or apple has them right there.
  const folders = modules.flatMap(({ projects = [], pods = [] }) => [
    ...projects.map(({ sourceDir }) => sourceDir),
    ...pods.map(({ podspecDir }) =>
      /[\\/](ios|apple)$/.test(podspecDir) ? podspecDir : join(podspecDir, 'ios'),
    ),
  ]);
  // Several entries can name one folder, which is read once.
  const found = [...new Set(folders)].flatMap((folder) => {
    const texts = globSync(system === 'ios' ? '**/*.swift' : 'src/main/**/*.kt', { cwd: folder })
      .filter((file) => !/Tests|Benchmarks/.test(dirname(file)))
      .map((file) => readFileSync(join(folder, file), 'utf8'));
    return texts.flatMap((text) => {
      const module = readModule(text, texts);
      return module ? [module] : [];
    });
  });
  // Modules without a name are left out, and of two with the same name the later one stays.
  return Object.fromEntries(found.filter(([name]) => name));
}
