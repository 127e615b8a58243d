import { html } from 'hono/html';
import { z } from 'zod';
import { sendPage } from '../content/sendPage';
import { PROVIDERS, type Provider } from '../integrations/providers';
import type { Service } from '../Service';

/** The sites that have nothing but a page which says that they aren't simulated. */
const PAGES = [...PROVIDERS, 'gmail', 'chatgpt', 'whatsapp', 'facebook', 'zoom'].join('|');

const AUTHORIZATION_PATHS: Readonly<Record<Provider, string>> = {
  trello: '/1/authorize',
  asana: '/-/oauth_authorize',
  clickup: '/api',
  monday: '/oauth2/authorize',
  todoist: '/oauth/authorize',
  jira: '/authorize',
};

/**
 * Browser code that defines `draw(text)`, which returns a panel with this text. It has the typeface and the colours of
 * the page that loads it.
 */
const PANEL_CODE = `
  const draw = (title, text) => {
    const panel = document.createElement('section');
    panel.dir = 'ltr';
    panel.lang = 'en';
    panel.ariaLabel = title;
    panel.style = 'display:grid;gap:12px;box-sizing:border-box;padding:24px;border-radius:var(--radius-panel);' +
      'background:var(--color-popover);color:var(--color-text);font:var(--type-body)';
    panel.append(Object.assign(document.createElement('strong'), { textContent: title }));
    panel.append(Object.assign(document.createElement('span'), { textContent: text }));
    return panel;
  };
  const addButton = (panel, text, onclick) => {
    const button = Object.assign(document.createElement('button'), { type: 'button', textContent: text, onclick });
    button.style = 'padding:6px 16px;border-radius:var(--radius-control);background:var(--color-act);' +
      'color:var(--color-on-act);font:var(--type-label);text-align:center;cursor:pointer';
    panel.append(button);
    return button;
  };`;

/** Draws the chat in the corner of the window. Each call of the command function is one command. */
const CHAT_SCRIPT = `
  let panel = null;
  let onHide = () => {};
  const hide = () => {
    if (!panel) return;
    panel.remove();
    panel = null;
    onHide();
  };
  const show = () => {
    if (panel) return;
    panel = draw('Sample support chat', 'This is a sample from the local service. Nobody answers here.');
    const side = window.intercomSettings?.alignment === 'left' ? 'left' : 'right';
    panel.style.cssText += ';position:fixed;bottom:20px;z-index:var(--layer-drawer);width:320px;' +
      'box-shadow:var(--shadow-dialog);' + side + ':20px';
    const close = addButton(panel, 'Close', hide);
    document.body.append(panel);
    close.focus();
  };
  const commands = { show, hide, shutdown: hide, onHide: (listener) => { onHide = listener; } };
  window.Intercom = (name, value) => commands[name]?.(value);`;

const BOOKING_SCRIPT = `
  window.Calendly = {
    initPopupWidget() {
      const dialog = document.createElement('dialog');
      dialog.ariaLabel = 'Sample booking';
      dialog.style = 'margin:auto;padding:0;border:0;border-radius:var(--radius-panel);box-shadow:var(--shadow-dialog)';
      // The real popup is a frame, whose input never reaches the page.
      for (const type of ['keydown', 'pointerdown', 'click']) {
        dialog.addEventListener(type, (event) => event.stopPropagation());
      }
      dialog.onclose = () => dialog.remove();
      const panel = draw('Sample booking', 'This is a sample from the local service. No session is booked.');
      addButton(panel, 'Book', () => {
        dialog.close();
        window.postMessage({ event: 'calendly.event_scheduled' }, window.origin);
      });
      dialog.append(panel);
      document.body.append(dialog);
      dialog.showModal();
    },
  };`;

const ZAPS_SCRIPT = `
  const { searchParams } = new URL(document.currentScript.src);
  const text = 'This is a sample from the local service. Type: ' + searchParams.get('type') +
    ', theme: ' + searchParams.get('theme') + '.';
  document.body.append(draw('Sample Zaps', text));`;

const SCRIPTS = {
  '/outside/intercom/widget/:app': CHAT_SCRIPT,
  '/outside/calendly/assets/external/widget.js': BOOKING_SCRIPT,
  '/outside/zapier/apps/embed/widget.js': ZAPS_SCRIPT,
};

/** Simulates the websites that the integrations open and the scripts that they load. */
export function addSiteRoutes(service: Service): void {
  const { routes } = service;

  // Every request for access is approved immediately. Trello returns the state in the address that it was given.
  const Authorization = z.object({ state: z.string().optional(), return_url: z.url().optional() });
  for (const provider of PROVIDERS) {
    const path = `/outside/${provider}${AUTHORIZATION_PATHS[provider]}`;
    routes.open('GET', path, Authorization, ({ state, return_url }, context) => {
      const passed = state ?? (return_url && new URL(return_url).searchParams.get('state'));
      if (!passed) return sendSitePage(context);
      const query = new URLSearchParams({ code: 'sample', state: passed });
      return context.redirect(`${service.origin}/auth/redirect/${provider}?${query}`);
    });
  }

  for (const [path, code] of Object.entries(SCRIPTS)) {
    routes.open('GET', path, z.unknown(), (_, context) =>
      context.body(`(() => {${PANEL_CODE}\n${code}})();`, 200, {
        'Content-Type': 'text/javascript; charset=utf-8',
      }),
    );
  }
  routes.open('GET', '/outside/calendly/assets/external/widget.css', z.unknown(), (_, context) =>
    context.body('', 200, { 'Content-Type': 'text/css' }),
  );

  routes.open('GET', `/outside/:site{${PAGES}}/*`, z.unknown(), (_, context) => sendSitePage(context));
  routes.open('GET', '/slack/install', z.unknown(), (_, context) => sendSitePage(context));
}

function sendSitePage(context: Parameters<typeof sendPage>[0]) {
  return sendPage(
    context,
    200,
    'This site is not available here',
    html`<p>The local service has no copy of it. With the real service, the link opens the site itself.</p>`,
  );
}
