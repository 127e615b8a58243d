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
  return isOpenable(url) && run(OPENERS[process.platform] ?? ['xdg-open'], new URL(url).href);
}

/** Shows a folder in the system's file manager. Resolves to false if that fails. */
export async function openFolderInSystem(path: string): Promise<boolean> {
  const isWindows = process.platform === 'win32';
  const isOpened = run(isWindows ? ['explorer'] : (OPENERS[process.platform] ?? ['xdg-open']), path);
  // The exit code of Windows' file manager says nothing.
  return (await isOpened) || isWindows;
}

function run([program, ...parameters]: readonly [string, ...string[]], subject: string): Promise<boolean> {
  const opener = spawn(program, [...parameters, subject], { stdio: 'ignore', detached: true });
  opener.unref();
  return new Promise((resolve) => {
    opener.once('error', () => resolve(false));
    opener.once('exit', (code) => resolve(code === 0));
  });
}
