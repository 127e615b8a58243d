import { spawn } from 'node:child_process';

/** The settings pages that the application sends its user to. */
const SETTINGS_SCHEMES: Partial<Record<NodeJS.Platform, string>> = {
  darwin: 'x-apple.systempreferences:',
  win32: 'ms-settings:',
};

const OPENERS: Partial<Record<NodeJS.Platform, [program: string, ...parameters: string[]]>> = {
  darwin: ['open'],
  // Unlike "start" it needs no command line that would read the address.
  win32: ['rundll32', 'url.dll,FileProtocolHandler'],
};

/** Any other scheme could start a program with what a page wrote into its link. */
export function isOpenable(url: string, platform: NodeJS.Platform = process.platform): boolean {
  if (!URL.canParse(url)) return false;
  const { protocol } = new URL(url);
  return protocol === 'https:' || protocol === 'http:' || protocol === SETTINGS_SCHEMES[platform];
}

/** Opens an address with the system's own handler; false when there is none. */
export async function openInSystem(url: string): Promise<boolean> {
  if (!isOpenable(url)) return false;
  const [program, ...parameters] = OPENERS[process.platform] ?? ['xdg-open'];
  const opener = spawn(program, [...parameters, new URL(url).href], { stdio: 'ignore', detached: true });
  opener.unref();
  return new Promise((resolve) => {
    opener.once('error', () => resolve(false));
    opener.once('exit', (code) => resolve(code === 0));
  });
}
