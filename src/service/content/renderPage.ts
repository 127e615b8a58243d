import { html, raw } from 'hono/html';
import { PAGE_STYLE } from './PAGE_STYLE';

/** Renders a web page that looks like all others of the service. */
export function renderPage(title: string, content: ReturnType<typeof html>) {
  return html`<!doctype html>
    <html lang="en">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${title}</title>
      <style>
        ${raw(PAGE_STYLE)}
      </style>
      <main dir="auto">${content}</main>
    </html>`;
}
