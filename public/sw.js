// Keeps the app's own files, so that it opens without a connection. `files` is filled in by the build.
const files = [];
const version = 'development';
const cacheName = `app-${version}`;
const kept = new Set(files);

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

self.addEventListener('install', (event) => {
  event.addRoutes?.(routes).catch(() => undefined);
  event.waitUntil(
    caches
      .open(cacheName)
      .then((cache) => cache.addAll(files.map((file) => new Request(file, { cache: 'reload' }))))
      .then(() => self.skipWaiting()),
  );
});

self.addEventListener('activate', (event) => {
  event.waitUntil(
    caches
      .keys()
      .then((names) =>
        Promise.all(
          names
            .filter((name) => name.startsWith('app-') && name !== cacheName)
            .map((name) => caches.delete(name)),
        ),
      )
      .then(() => self.clients.claim()),
  );
});

/** The newest page while the network answers soon, else the one that is kept. */
const page = async (request) => {
  const keptPage = async () => (await caches.open(cacheName)).match('/');
  try {
    const answer = await fetch(request, { signal: AbortSignal.timeout(3000) });
    return answer.ok ? answer : ((await keptPage()) ?? answer);
  } catch (error) {
    const stored = await keptPage();
    if (stored) return stored;
    throw error;
  }
};

self.addEventListener('fetch', (event) => {
  const { request } = event;
  const address = new URL(request.url);
  // Everything else on this origin may be a service, which this worker never touches.
  if (request.method !== 'GET' || address.origin !== self.location.origin) return;
  if (address.pathname === '/' || address.pathname.startsWith('/app/')) {
    if (request.mode === 'navigate') event.respondWith(page(request));
  } else if (kept.has(address.pathname)) {
    event.respondWith(
      caches
        .open(cacheName)
        .then((cache) => cache.match(address.pathname))
        .then((stored) => stored ?? fetch(request)),
    );
  }
});
