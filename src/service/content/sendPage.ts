import { html } from 'hono/html';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { HttpContext } from '../http/createHttpApp';

/** Responds with a plain web page, for links that open in the user's browser. */
export function sendPage(
  context: HttpContext,
  status: ContentfulStatusCode,
  title: string,
  content: ReturnType<typeof html>,
) {
  const page = html`<!doctype html>
    <html lang="en">
      <meta charset="utf-8" />
      <meta name="color-scheme" content="light dark" />
      <title>${title}</title>
      <body style="max-width: 36rem; margin: 2rem auto; font: 1rem/1.5 system-ui">
        <h1>${title}</h1>
        ${content}
      </body>
    </html>`;
  return context.html(page, status, { 'Cache-Control': 'no-store' });
}
