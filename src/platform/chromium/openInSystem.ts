import { spawn } from 'node:child_process';

/** The URL schemes of the system settings pages that the application links to. */
const SETTINGS_SCHEMES: Partial<Record<NodeJS.Platform, string>> = {
  darwin: 'x-apple.systempreferences:',
  win32: 'ms-settings:',
};

const OPENERS: Partial<Record<NodeJS.Platform, [program: string, ...parameters: string[]]>> = {
  darwin: ['open'],
  // Unlike "start", this needs no shell, which would interpret special characters in the URL.
  win32: ['rundll32', 'url.dll,FileProtocolHandler'],
};

/**
 * Allows only web and settings URLs. Other schemes could launch a program with arguments chosen by a page.
 */
export function isOpenable(url: string, platform: NodeJS.Platform = process.platform): boolean {
  if (!URL.canParse(url)) return false;
  const { protocol } = new URL(url);
  return protocol === 'https:' || protocol === 'http:' || protocol === SETTINGS_SCHEMES[platform];
}

/** Opens a URL with the system's default handler. Resolves to false if that is not allowed or fails. */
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
