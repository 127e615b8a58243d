import { html } from 'hono/html';
import { z } from 'zod';
import type { Service } from '../Service';
import { sendPage } from './sendPage';

const LEGAL_PAGES = [
  ['/web/eula', 'Terms of Service'],
  ['/web/privacy', 'Privacy Policy'],
] as const;

/** Public routes for the connectivity check and for the pages of the website that the application links to. */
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
  // Anybody can open this address, so the page doesn't say which workspace it is.
  routes.open('GET', '/web/workspaces/:id', z.unknown(), (_, context) =>
    sendPage(
      context,
      200,
      'Your workspace is in Velmo',
      html`<p>Open Velmo and continue with the e-mail address to which the invitation was sent.</p>
        <p>If you have no account yet, Velmo creates one for that address.</p>
        <p>The workspace is in the sidebar. “Join existing boards” shows what your colleagues have shared there.</p>`,
    ),
  );
  for (const [path, title] of LEGAL_PAGES) {
    routes.open('GET', path, z.unknown(), (_, context) =>
      sendPage(
        context,
        200,
        title,
        html`<p>You are using Velmo with its local service, which has no text of its own for this page.</p>
          <p>With the real service, the link opens the text on the Velmo website.</p>`,
      ),
    );
  }
  routes.open('GET', '/web/*', z.unknown(), (_, context) =>
    sendPage(
      context,
      200,
      'This page is not available here',
      html`<p>It is a page of the Velmo website, of which the local service has no copy.</p>
        <p>Your tasks and boards are in the app.</p>`,
    ),
  );
}
