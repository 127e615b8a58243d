/*
 * Posts the user's token to the OneDrive picker page in a frame, then waits for that page to send
 * an "initialize" message with a MessagePort. From then on commands travel over the port:
 * "authenticate" gets the token, "pick" turns items into OutsideFiles, and "close" or a finished
 * pick calls onClose. The session's signal covers both phases, because it removes the window
 * listener before the handshake and closes the port after it.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { fetchUncached } from '../../kit/utils/fetchUncached';
import { createHttpErrorWithText } from '../rest/createHttpError';
import type { OutsideFile } from './OutsideFile';

interface OneDriveItem {
  id: string;
  name: string;
  size: number;
  webUrl: string;
  /** The URL of the API that holds the item. */
  '@sharePoint.endpoint': string;
}

interface PickerCommand {
  command: string;
  items?: OneDriveItem[];
}

export interface OneDrivePickerSession {
  token: string;
  /** Ends the connection. */
  signal: AbortSignal;
  onPick: (file: OutsideFile) => void;
  onClose: () => void;
}

interface OneDrivePickerOptions extends OneDrivePickerSession {
  locale: string;
  isDark: boolean;
}

/** Loads version 8 of the OneDrive file picker into an empty frame, and responds to its commands. */
export function connectOneDrivePicker(
  frame: Window,
  { locale, isDark, ...session }: OneDrivePickerOptions,
): void {
  // The picker gets this id in its options and repeats it when it initializes, which ties the
  // handshake to this one connection.
  const channelId = createGlobalModelId();
  const filePicker = JSON.stringify({
    sdk: '8.0',
    entry: { oneDrive: { files: {} } },
    authentication: {},
    messaging: { origin: location.origin, channelId },
    typesAndSources: {
      mode: 'files',
      pivots: {
        oneDrive: true,
        recent: false,
        shared: false,
        sharedLibraries: true,
        myOrganization: true,
        favorites: true,
      },
    },
    access: { mode: 'read' },
    search: { enabled: true },
    selection: { mode: 'multiple' },
    theme: isDark ? 'dark' : 'default',
  });

  // The window receives messages from other senders too, so a message counts only if it comes from
  // this frame, carries this channel's id and brings a port.
  const handleMessage = ({ source, data, ports: [port] }: MessageEvent) => {
    if (source !== frame || data?.type !== 'initialize' || data.channelId !== channelId || !port) return;
    // One handshake is enough. If the listener stayed, a repeated "initialize" would serve a
    // second port in the same session.
    window.removeEventListener('message', handleMessage);
    serveOneDrivePicker(port, session);
  };
  // Listening starts before the form is submitted, so the picker's first message can't be missed.
  window.addEventListener('message', handleMessage, { signal: session.signal });

  // By default a form posted to an http URL has the origin "null", which the local service refuses.
  frame.document.head.append(
    Object.assign(frame.document.createElement('meta'), { name: 'referrer', content: 'origin' }),
  );
  // A form keeps the token out of the URL.
  const form = frame.document.createElement('form');
  form.method = 'POST';
  form.action = `${getOutsideOrigin('onedrive')}/picker?${new URLSearchParams({ filePicker, locale })}`;
  form.append(
    Object.assign(frame.document.createElement('input'), {
      type: 'hidden',
      name: 'access_token',
      value: session.token,
    }),
  );
  frame.document.body.append(form);
  form.submit();
}

/** Activates the picker at the other end of the port. Each command is acknowledged first and then answered. */
export function serveOneDrivePicker(
  port: MessagePort,
  { token, signal, onPick, onClose }: OneDrivePickerSession,
): void {
  // The id of the command is repeated in its result, which lets the picker match the two.
  const run = async (id: unknown, { command, items = [] }: PickerCommand) => {
    const respond = (data: object) => port.postMessage({ type: 'result', id, data });
    const fail = (code: string, message: string) => respond({ result: 'error', error: { code, message } });
    if (command === 'authenticate') return respond({ result: 'token', token });
    // This command gets no result beyond its acknowledgement.
    if (command === 'close') return onClose();
    if (command !== 'pick') return fail('unsupportedCommand', command);
    try {
      // Awaiting inside the loop keeps the files in the order of the selection, and each one is
      // handed over as soon as its link is known.
      for (const item of items) onPick(await toOutsideFile(item, token));
      respond({ result: 'success' });
      onClose();
    } catch (error) {
      fail('unusableItem', String(error));
    }
  };
  port.onmessage = ({ data: message }) => {
    if (message?.type !== 'command') return;
    port.postMessage({ type: 'acknowledge', id: message.id });
    // A command without data ends as "unsupportedCommand", because its name is undefined.
    void run(message.id, message.data ?? {});
  };
  signal.addEventListener('abort', () => port.close());
  // Assigning onmessage also starts the port, so the handler has to be in place before this
  // message invites the first command.
  port.postMessage({ type: 'activate' });
}

/**
 * Prefers the anonymous link. The fallback, webUrl, opens only for people who already have access
 * to the item.
 */
async function toOutsideFile(item: OneDriveItem, token: string): Promise<OutsideFile> {
  const url = (await getSharedLink(item, token)) ?? item.webUrl;
  return {
    type: 'onedrive',
    url,
    embedUrl: null,
    displayName: item.name,
    mimeType: null,
    fileSize: item.size,
  };
}

/** Returns a link that anyone can open, or null if the user's organisation doesn't allow one. */
async function getSharedLink(item: OneDriveItem, token: string): Promise<string | null> {
  // A failure is reported but not thrown, so one refused link doesn't stop the remaining items
  // from being attached.
  try {
    const url = `${item['@sharePoint.endpoint']}/me/drive/items/${encodeURIComponent(item.id)}/createLink`;
    const response = await fetchUncached(url, {
      method: 'POST',
      headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
      body: JSON.stringify({ type: 'view', scope: 'anonymous' }),
    });
    if (!response.ok) throw await createHttpErrorWithText(response, 'getSharedLink');
    return (await response.json()).link?.webUrl ?? null;
  } catch (error) {
    VelmoErrorReporter.captureException(error);
    return null;
  }
}
