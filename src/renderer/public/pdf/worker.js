// A service worker that serves the blob "blob:<origin>/<id>" as "/pdf/<id>/<name>". See `getNamedPdfUrl.ts`.
self.addEventListener('fetch', (event) => {
  const [, , id] = new URL(event.request.url).pathname.split('/');
  event.respondWith(fetch(`blob:${location.origin}/${id}`));
});
