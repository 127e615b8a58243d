import { ServerResponse } from 'node:http';
import type { Plugin } from 'vite';

const INLINE_SOURCE_MAP = /\n\/\/# sourceMappingURL=data:application\/json;base64,[\w+/=]*\s*$/;
const ONE_HOUR = 3600;

/**
 * Lets the browser keep the modules of a test run. Each worker loads hundreds of them, as does each test file that
 * replaces modules, and would otherwise request them all again, which costs a fifth more processor time. Vitest reads the
 * source maps of failed tests on the server, so the browser gets none. With them, the modules would be three times as
 * large and not fit in its cache.
 *
 * Mocked modules have the same addresses as the original ones. They don't mix, because Playwright turns the cache off
 * while it replaces responses, and sends the replacements without these headers.
 */
export function cacheTestModules(): Plugin {
  return {
    name: 'velmo:cache-test-modules',
    configureServer({ config, middlewares }) {
      // While a developer edits the code, each run needs the latest modules.
      if (config.server.watch !== null) return;
      middlewares.use((_request, response, next) => {
        const end = response.end.bind(response) as (body?: unknown) => ServerResponse;
        response.end = ((body?: unknown) => {
          const isScript = String(response.getHeader('Content-Type')).startsWith('text/javascript');
          if (response.statusCode !== 200 || !isScript || response.headersSent) return end(body);
          // Vitest replaces `setHeader` to prevent Vite from caching packages.
          ServerResponse.prototype.setHeader.call(response, 'Cache-Control', `max-age=${ONE_HOUR}`);
          return end(typeof body === 'string' ? body.replace(INLINE_SOURCE_MAP, '') : body);
        }) as typeof response.end;
        next();
      });
    },
  };
}
