import { html, raw } from 'hono/html';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { HttpContext } from '../http/createHttpApp';
import { TYPEFACE_STYLE } from './TYPEFACE_STYLE';

const STYLE = `
${TYPEFACE_STYLE}
:root { color-scheme: light dark; --text: #152030; --back: #fff }
@media (prefers-color-scheme: dark) { :root { --text: #e8edf3; --back: #12161b } }
body { max-width: 36rem; margin: 0 auto; padding: 16px; background: var(--back); color: var(--text);
  font: 14px/20px Onest, system-ui }
h1 { font-size: 20px; line-height: 28px; font-weight: 600 }
`;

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
      <title>${title}</title>
      <style>
        ${raw(STYLE)}
      </style>
      <body>
        <h1>${title}</h1>
        ${content}
      </body>
    </html>`;
  return context.html(page, status, { 'Cache-Control': 'no-store' });
}
