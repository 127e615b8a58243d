import { randomBytes } from 'node:crypto';
import { z } from 'zod';
import { PAGE_ORIGINS } from '../../http/isTrustedRequest';
import { ServiceError } from '../../http/ServiceError';
import type { Service } from '../../Service';
import { addPickerScript, addSampleFilePage, getSampleName, SAMPLE_FILE } from './samplePicker';

const STORE = 'Box';
const ELEMENTS_PATH = '/outside/box-elements/platform/elements/20.0.0/en-US';
const LOOPBACK_URL = /^http:\/\/(127\.0\.0\.1|localhost)(:\d+)?\//;

/** A code is sent only to the client's pages or a loopback listener, never to a website. */
const RedirectUri = z
  .string()
  .refine((uri) => LOOPBACK_URL.test(uri) || PAGE_ORIGINS.some((origin) => uri.startsWith(`${origin}/`)));

const createSecret = () => randomBytes(24).toString('base64url');

/** Simulates Box's sign-in, which approves every request immediately, its picker and its shared links. */
export function addBoxRoutes(service: Service): void {
  const { routes } = service;
  const codes = new Set<string>();
  const tokens = new Set<string>();

  const Authorization = z.object({ redirect_uri: RedirectUri, state: z.string().default('') });
  routes.open(
    'GET',
    '/outside/box/api/oauth2/authorize',
    Authorization,
    ({ redirect_uri, state }, context) => {
      const code = createSecret();
      codes.add(code);
      const separator = redirect_uri.includes('?') ? '&' : '?';
      return context.redirect(`${redirect_uri}${separator}${new URLSearchParams({ code, state })}`);
    },
  );

  routes.signedIn('POST', '/me/box/exchange_code', z.object({ code: z.string() }), ({ code }) => {
    if (!codes.delete(code)) throw new ServiceError(400, 'The authorization code is invalid');
    const token = createSecret();
    tokens.add(token);
    return { access_token: token };
  });

  const item = { ...SAMPLE_FILE, name: getSampleName(STORE) };
  addPickerScript(
    service,
    `${ELEMENTS_PATH}/picker.js`,
    STORE,
    () => `
      class FilePicker {
        listeners = {};
        addListener(event, listener) { this.listeners[event] = listener; }
        show(folderId, token, { container }) {
          const choose = () => this.listeners.choose([${JSON.stringify(item)}]);
          this.panel = drawPicker(container, choose, () => this.listeners.cancel());
        }
        hide() { this.panel.remove(); }
      }
      window.Box = { FilePicker };`,
  );
  routes.open('GET', `${ELEMENTS_PATH}/picker.css`, z.object({}), (_, context) =>
    context.body('', 200, { 'Content-Type': 'text/css' }),
  );

  const getUrl = addSampleFilePage(service, '/outside/box/s/sample', STORE);
  addSampleFilePage(service, '/outside/box/embed/s/sample', STORE);
  routes.open('PUT', `/outside/box-api/2.0/files/${SAMPLE_FILE.id}`, z.object({}), (_, context) => {
    const token = context.req.header('Authorization')?.replace(/^Bearer /, '') ?? '';
    if (!tokens.has(token)) throw new ServiceError(401, "Box doesn't know this token");
    return { shared_link: { url: getUrl() } };
  });
}
