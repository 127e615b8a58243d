import { z } from 'zod';
import { ServiceError } from '../../http/ServiceError';
import type { Service } from '../../Service';
import { MICROSOFT_USER } from '../microsoftSignInRoutes';
import { addOpenIdRoutes } from '../openIdRoutes';
import { addSampleFilePage, getSampleName, getSamplePickerCode, SAMPLE_FILE } from './samplePicker';

const STORE = 'OneDrive';
const API_PATH = '/outside/onedrive/v1.0';

/** Simulates Microsoft's sign-in for personal accounts, the OneDrive picker page and shared links. */
export function addOneDriveRoutes(service: Service): void {
  const { routes } = service;
  const issuer = addOpenIdRoutes(service, 'microsoft-consumer-oidc', MICROSOFT_USER.email);
  const assertToken = (token: string) => {
    if (!issuer.findGrant(token)) throw new ServiceError(401, "OneDrive doesn't know this token");
  };
  const getPrivateUrl = addSampleFilePage(service, '/outside/onedrive/files/sample', STORE);
  const getSharedUrl = addSampleFilePage(service, '/outside/onedrive/s/sample', STORE);

  routes.form(
    '/outside/onedrive/picker',
    z.object({ access_token: z.string() }),
    ({ access_token }, context) => {
      assertToken(access_token);
      const item = {
        ...SAMPLE_FILE,
        name: getSampleName(STORE),
        webUrl: getPrivateUrl(),
        '@sharePoint.endpoint': service.origin + API_PATH,
      };
      return context.html(renderPickerPage(item));
    },
  );

  routes.open(
    'POST',
    `${API_PATH}/me/drive/items/${SAMPLE_FILE.id}/createLink`,
    z.object({}),
    (_, context) => {
      assertToken(context.req.header('Authorization')?.replace(/^Bearer /, '') ?? '');
      return { link: { webUrl: getSharedUrl() } };
    },
  );
}

/** The page reads its options from its own URL, so that nothing from the request is written into it. */
function renderPickerPage(item: object): string {
  return `<!doctype html>
<html lang="en" style="height:100%;color-scheme:light dark">
<meta charset="utf-8">
<title>Sample ${STORE} picker</title>
<body style="height:100%;margin:0">
<script>
  ${getSamplePickerCode(STORE)}
  const { origin: pageOrigin, channelId } = JSON.parse(new URLSearchParams(location.search).get('filePicker')).messaging;
  const { port1, port2 } = new MessageChannel();
  let nextId = 1;
  const send = (data) => port1.postMessage({ type: 'command', id: nextId++, data });
  port1.onmessage = ({ data }) => {
    if (data.type !== 'activate') return;
    drawPicker(document.body, () => send({ command: 'pick', items: [${JSON.stringify(item)}] }), () => send({ command: 'close' }));
  };
  parent.postMessage({ type: 'initialize', channelId }, pageOrigin, [port2]);
</script>
</html>
`;
}
