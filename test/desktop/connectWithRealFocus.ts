import { once } from 'node:events';
import { type Browser, type ConnectOverCDPTransport, chromium } from 'playwright';
import { WebSocket } from 'ws';

/**
 * Connects Playwright without letting it change how windows behave. It would otherwise make every page
 * believe that it is visible and focused, and accept the dialog with which the shell intercepts a close.
 */
export async function connectWithRealFocus(endpoint: string): Promise<Browser> {
  const response = await fetch(`${endpoint}/json/version`);
  const socket = new WebSocket((await response.json()).webSocketDebuggerUrl);
  await once(socket, 'open');
  const transport: ConnectOverCDPTransport = {
    send(message: { method?: string }) {
      const isFocusEmulation = message.method === 'Emulation.setFocusEmulationEnabled';
      socket.send(JSON.stringify(isFocusEmulation ? { ...message, params: { enabled: false } } : message));
    },
    close: () => socket.close(),
  };
  socket.on('message', (data) => transport.onmessage?.(JSON.parse(String(data))));
  socket.on('close', () => transport.onclose?.());
  // The "close" event follows.
  socket.on('error', () => {});
  const browser = await chromium.connectOverCDP(transport, { noDefaults: true });
  for (const context of browser.contexts()) context.on('dialog', () => {});
  return browser;
}
