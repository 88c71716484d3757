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

/** Stores a file. Hosts that answer unknown paths with the page do so for a file that is not uploaded yet, too. */
const keep = async (cache, file) => {
  const answer = await fetch(file, { cache: 'reload' });
  const isPage = /^text\/html/.test(answer.headers.get('content-type'));
  if (!answer.ok || (isPage && !/(\/|\.html)$/.test(file))) throw new Error(`${file} is not there`);
  await cache.put(file, answer);
};

const install = async () => {
  const isKnown = await caches.has(cacheName);
  try {
    const cache = await caches.open(cacheName);
    await Promise.all(files.filter((file) => file !== '/').map((file) => keep(cache, file)));
    // Last, since it marks a complete cache.
    await keep(cache, '/');
  } catch (error) {
    // A known cache may be the one that open pages use.
    if (!isKnown) await caches.delete(cacheName);
    throw error;
  }
  await self.skipWaiting();
};

self.addEventListener('install', (event) => {
  event.addRoutes?.(routes).catch(() => undefined);
  event.waitUntil(install());
});

/** Deletes all other caches but that of the version before: its pages may still be open, and need their files. */
const activate = async () => {
  const others = (await caches.keys()).filter((name) => name.startsWith('app-') && name !== cacheName);
  let isBeforeFound = false;
  for (const name of others.reverse()) {
    if (!isBeforeFound && (await caches.match('/', { cacheName: name }))) isBeforeFound = true;
    else await caches.delete(name);
  }
  await self.clients.claim();
};

self.addEventListener('activate', (event) => event.waitUntil(activate()));

/** The newest page while the network answers soon, else the one that is kept. */
const page = async (request) => {
  const keptPage = () => caches.match('/', { cacheName });
  try {
    const answer = await fetch(request, { signal: AbortSignal.timeout(3000) });
    return answer.ok ? answer : ((await keptPage()) ?? answer);
  } catch (error) {
    const stored = await keptPage();
    if (stored) return stored;
    throw error;
  }
};

/** From this version's cache, else from that of the version before, to which the open page may belong. */
const file = async (request, path) =>
  (await caches.match(path, { cacheName })) ?? (await caches.match(path)) ?? fetch(request);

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
