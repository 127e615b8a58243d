import type { MockInstance } from 'vitest';

// biome-ignore lint/suspicious/noExplicitAny: request bodies are untyped JSON.
type Handler = (body: any) => unknown;

/**
 * Answers the page's requests by path, and returns the list to which each answered request is added. A handler
 * returns the JSON body, or throws to simulate a lost connection.
 */
export function answerRequests(fetch: MockInstance<typeof window.fetch>, handlers: Record<string, Handler>) {
  const requests: [path: string, body: unknown][] = [];
  fetch.mockImplementation(async (url, init) => {
    const { pathname } = new URL(String(url));
    const handler = handlers[pathname];
    if (!handler) return Response.json({});
    const body: unknown = typeof init?.body === 'string' ? JSON.parse(init.body) : undefined;
    if (body) requests.push([pathname, body]);
    return Response.json((await handler(body)) ?? {});
  });
  return requests;
}

export function loseConnection(): never {
  throw new TypeError('Failed to fetch');
}
