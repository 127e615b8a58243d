import { html } from 'hono/html';
import { z } from 'zod';
import type { Service } from '../Service';
import { sendPage } from './sendPage';

const PAGE = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<title>Velmo</title>
<h1>Velmo</h1>
<p>This address belongs to the Velmo website. Your tasks and boards are in the app.</p>
</html>
`;

/** Public routes for the connectivity check and for a placeholder page that website links open. */
export function addWebRoutes({ routes }: Service): void {
  routes.open('GET', '/ping', z.object({}), () => ({}));
  routes.open('GET', '/web/web-whats-new/', z.unknown(), (_, context) =>
    sendPage(
      context,
      200,
      'What’s new',
      html`<p>This is a sample from the local service. The website describes the latest changes here.</p>
        <script>
          // The app around this page doesn't receive the keys that are pressed in it.
          addEventListener('keydown', ({ key }) => {
            if (key === 'Escape') parent.postMessage('close', '*');
          });
        </script>`,
    ),
  );
  routes.open('GET', '/web/*', z.object({}), (_, context) => context.html(PAGE));
}
