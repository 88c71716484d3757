// Keeps the app's own files, so that it opens without a connection. `files` is filled in by the build.
const files = [];
const version = 'development';
const cacheName = `app-${version}`;

// Browsers that can send everything else past this worker spare a sync the detour of its thousands of requests.
const folders = new Set(files.map((file) => file.split('/')[1]).filter(Boolean));
const routes = [
  { condition: { requestMode: 'navigate' }, source: 'fetch-event' },
  ...[...folders].map((folder) => ({
    condition: { urlPattern: { pathname: `/${folder}*` } },
    source: 'fetch-event',
  })),
  { condition: { urlPattern: {} }, source: 'network' },
];

/** A name with a hash of the content. */
const hashed = /[.-][0-9a-f]{16,}(@\dx)?\.\w+$/;

/** Hosts that answer unknown paths with the page do so for a file that is not uploaded yet, too. */
const isThere = (file, answer) =>
  answer?.ok && (file.endsWith('.html') || !/^text\/html/.test(answer.headers.get('content-type')));

/** A file from the caches. Earlier workers may have stored the host's page in its place, which counts as missing. */
const stored = async (file, options) => {
  const answer = await caches.match(file, options);
  return isThere(file, answer) ? answer : undefined;
};

/** Stores a file. What an earlier version or an interrupted install has stored is not fetched again. */
const keep = async (cache, file) => {
  const known = hashed.test(file) ? await stored(file) : undefined;
  const answer = known ?? (await fetch(file, { cache: 'reload' }));
  if (!isThere(file, answer)) throw new Error(`${file} is not there`);
  await cache.put(file, answer);
};

/** Stores the page, unless yet another version has been deployed since: its scripts would not be here. */
const keepPage = async (cache) => {
  const answer = await fetch('/', { cache: 'reload' });
  const text = await answer.text();
  const scripts = text.match(/\/_expo\/[^"]+\.js/g) ?? [];
  if (!answer.ok || scripts.length === 0 || !scripts.every((script) => files.includes(script)))
    throw new Error('The page is not that of this version');
  // A new answer, since browsers refuse to open one that was redirected.
  await cache.put('/', new Response(text, { headers: answer.headers }));
};

const install = async () => {
  const cache = await caches.open(cacheName);
  await Promise.all(files.filter((file) => file !== '/').map((file) => keep(cache, file)));
  await keepPage(cache);
};

self.addEventListener('install', (event) => {
  event.addRoutes?.(routes).catch(() => undefined);
  event.waitUntil(install());
});

self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));

/**
 * Deletes the older caches when a page of this version has started and is the only one: any other may be of an older
 * version, and need its files. A newer cache is that of an install that has begun since.
 */
const deleteOlder = async () => {
  const pages = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  if (pages.length > 1) return;
  const names = (await caches.keys()).filter((name) => name.startsWith('app-'));
  const older = names.slice(0, Math.max(names.indexOf(cacheName), 0));
  await Promise.all(older.map((name) => caches.delete(name)));
};

// A new version waits until an app that starts asks for it (`openNewVersion`), or until no page is open. Its activation
// aborts the requests that this worker's predecessor is answering: a page that is loading would lack a script.
self.addEventListener('message', (event) => {
  if (event.data === 'activate') self.skipWaiting();
  if (event.data === 'started') event.waitUntil(deleteOlder());
});

/** The page of this version, also with a connection: on a slow line the scripts of a new one could take minutes. */
const page = async (request) => (await caches.match('/', { cacheName })) ?? fetch(request);

/** From this version's cache, else from that of an earlier version, to which the open page may belong. */
const file = async (request, path) =>
  (await stored(path, { cacheName })) ?? (await stored(path)) ?? fetch(request);

self.addEventListener('fetch', (event) => {
  const { request } = event;
  const address = new URL(request.url);
  // Everything else on this origin may be a service, which this worker never touches.
  if (request.method !== 'GET' || address.origin !== self.location.origin) return;
  if (address.pathname === '/' || address.pathname.startsWith('/app/')) {
    if (request.mode === 'navigate') event.respondWith(page(request));
  } else if (folders.has(address.pathname.split('/')[1])) {
    event.respondWith(file(request, address.pathname));
  }
});
