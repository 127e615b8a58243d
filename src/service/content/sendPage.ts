import { html } from 'hono/html';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { HttpContext } from '../http/createHttpApp';
import { renderPage } from './renderPage';

/** Responds with a plain web page, for links that open in the user's browser. */
export function sendPage(
  context: HttpContext,
  status: ContentfulStatusCode,
  title: string,
  content: ReturnType<typeof html>,
) {
  const page = renderPage(
    title,
    html`<h1>${title}</h1>
      ${content}`,
  );
  return context.html(page, status, { 'Cache-Control': 'no-store' });
}
