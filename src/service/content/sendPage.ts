import { html, raw } from 'hono/html';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { HttpContext } from '../http/createHttpApp';
import { PAGE_STYLE } from './PAGE_STYLE';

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
      <meta name="viewport" content="width=device-width" />
      <title>${title}</title>
      <style>
        ${raw(PAGE_STYLE)}
      </style>
      <main>
        <h1>${title}</h1>
        ${content}
      </main>
    </html>`;
  return context.html(page, status, { 'Cache-Control': 'no-store' });
}
