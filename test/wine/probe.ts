import { spawn } from 'node:child_process';
import { connect } from 'node:net';
import { createInterface } from 'node:readline';
import icon from '../../src/main/tray/images/plain@2x.png?inline';
import { loadNativeDesktop } from '../../src/platform/native/loadNativeDesktop';
import type { NativeWindow, WindowStyle } from '../../src/platform/native/NativeDesktop';

// Runs under Wine and uses the Windows desktop code as the shell does, with Notepad in place of Chromium.
// It talks to the test through a socket, because Node's standard streams don't work under Wine.

const socket = connect(Number(process.argv[2]), '127.0.0.1');
const send = (message: object) => socket.write(`${JSON.stringify(message)}\n`);
const report = (event: string) => () => void send({ event });

const launchCommand = ['C:\\Program Files\\node.exe', 'C:\\My files\\'];
const desktop = await loadNativeDesktop({
  launchCommand,
  onUnavailable: (problem) => send({ result: problem }),
});
send({ result: 'ready' });
let notepad: NativeWindow | undefined;

export const commands = {
  createTray() {
    const tray = desktop?.createTray?.({
      icon: { name: 'plain', single: icon, double: icon },
      tooltip: 'Velmo',
    });
    tray?.on('click', report('tray click'));
    tray?.on('menu-open', () =>
      tray.setMenu([
        { label: 'Hidden', isVisible: false, onClick: report('Hidden') },
        { label: 'Open', onClick: report('Open') },
        { type: 'separator' },
        {
          label: 'Launch control',
          submenu: [
            {
              label: 'Launch on login',
              type: 'checkbox',
              isChecked: true,
              onClick: report('Launch on login'),
            },
            { label: 'Show immediately', type: 'radio', isChecked: true },
          ],
        },
      ]),
    );
  },
  register: (accelerator: string) => desktop?.shortcuts?.register(accelerator, report(accelerator)),
  unregister: (accelerator: string) => desktop?.shortcuts?.unregister(accelerator),
  async openNotepad(style: WindowStyle) {
    notepad = await desktop?.windows?.claim(spawn('notepad.exe', { stdio: 'ignore' }).pid ?? 0, style);
    return notepad !== undefined;
  },
  show: () => notepad?.show(),
  hide: () => notepad?.hide(),
  raise: () => notepad?.raise(),
  setLoginItem(isEnabled: boolean) {
    desktop?.loginItem?.setEnabled(isEnabled);
    return desktop?.loginItem?.isEnabled();
  },
  exit: () => process.exit(0),
};

for await (const line of createInterface(socket)) {
  const { name, parameter } = JSON.parse(line);
  const command = commands[name as keyof typeof commands] as (parameter: unknown) => unknown;
  send({ result: await Promise.resolve(parameter).then(command).catch(String) });
}
process.exit(1);
