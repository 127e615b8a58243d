import { accessSync, chmodSync, constants, mkdirSync, statSync } from 'node:fs';
import { isAbsolute } from 'node:path';
import { isServiceLocal } from '../model/config/getServiceOrigin';

export interface Settings {
  /** The folder that contains everything the application stores. */
  dataFolder: string;
  serviceOrigin: string;
  isHeadless: boolean;
  /** Whether the terminal also shows sync traces and connection problems. */
  isDebug: boolean;
  devtoolsPort: number | undefined;
  platform: 'darwin' | 'win32';
  chromiumPath: string;
  /** The key for encrypting secrets on systems without a keychain. */
  secretKey: string | undefined;
  /** The key for decrypting the settings file of earlier versions. */
  oldStoreKey: string | undefined;
  /** Undefined if the application can't update itself. */
  updates: { feedUrl: string; installer: string } | undefined;
}

/** An invalid setting. The message is shown to the user without a stack trace. */
export class SettingError extends Error {}

/** Marks folders such as /tmp, which all users share. */
const STICKY_BIT = 0o1000;

type Environment = Record<string, string | undefined>;

function readFlag(environment: Environment, name: string): boolean {
  const value = environment[name] ?? '';
  if (!['', '0', '1'].includes(value)) throw new SettingError(`${name} must be 1 or 0, not "${value}"`);
  return value === '1';
}

function readPort(environment: Environment, name: string): number | undefined {
  const value = environment[name];
  if (!value) return undefined;
  const port = Number(value);
  if (!Number.isInteger(port) || port < 0 || port > 65535) {
    throw new SettingError(`${name} must be a port from 0 to 65535, not "${value}"`);
  }
  return port;
}

function readPlatform(environment: Environment): 'darwin' | 'win32' {
  const value = environment.VELMO_OS ?? '';
  if (!['', 'mac', 'win'].includes(value)) {
    throw new SettingError(`VELMO_OS must be "mac" or "win", not "${value}"`);
  }
  if (process.platform === 'darwin' || process.platform === 'win32') return process.platform;
  return value === 'mac' ? 'darwin' : 'win32';
}

function readOrigin(environment: Environment, name: string): string {
  const value = environment[name] ?? '';
  const url = URL.canParse(value) ? new URL(value) : undefined;
  if (!url || !/^https?:$/.test(url.protocol) || url.pathname !== '/' || url.search || url.hash) {
    throw new SettingError(`${name} must be a URL such as https://api.example.com, not "${value}"`);
  }
  // The local service listens only on 127.0.0.1 and names that in the URLs of uploaded files, which the pages' policy
  // compares with this setting.
  return url.origin.replace(/^http:\/\/localhost(?=:|$)/, 'http://127.0.0.1');
}

function readDataFolder(environment: Environment): string {
  const folder = environment.VELMO_DATA_DIR ?? '';
  if (!isAbsolute(folder)) throw new SettingError(`VELMO_DATA_DIR must be an absolute path, not "${folder}"`);
  try {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    const { mode, uid } = statSync(folder);
    if (uid === process.getuid?.() && !(mode & STICKY_BIT)) chmodSync(folder, mode & 0o700);
    accessSync(folder, constants.W_OK);
  } catch (error) {
    const { code } = error as NodeJS.ErrnoException;
    throw new SettingError(`The data folder ${folder} can't be written (${code})`);
  }
  return folder;
}

function readUpdates(environment: Environment): Settings['updates'] {
  const { VELMO_UPDATE_FEED_URL: value, VELMO_UPDATE_INSTALLER: installer, VELMO_INSTALLER } = environment;
  // The Mac App Store installs updates itself.
  if (!value || !installer || VELMO_INSTALLER === 'mac store') return undefined;
  const protocol = URL.canParse(value) && new URL(value).protocol;
  // The feed decides what is installed, so nobody on the network may be able to change its responses.
  if (protocol !== 'https:' && !(protocol === 'http:' && isServiceLocal(value))) {
    throw new SettingError(`VELMO_UPDATE_FEED_URL must be an https URL, not "${value}"`);
  }
  return { feedUrl: value.replace(/\/$/, ''), installer };
}

export function readSettings(environment: Environment): Settings {
  return {
    platform: readPlatform(environment),
    isHeadless: readFlag(environment, 'VELMO_HEADLESS'),
    isDebug: readFlag(environment, 'VELMO_DEBUG'),
    devtoolsPort: readPort(environment, 'VELMO_DEVTOOLS_PORT'),
    serviceOrigin: readOrigin(environment, 'VELMO_SERVICE_URL'),
    dataFolder: readDataFolder(environment),
    chromiumPath: environment.CHROMIUM_PATH ?? 'chromium',
    secretKey: environment.VELMO_SECRET_KEY || undefined,
    oldStoreKey: environment.VELMO_SMALL_STORE_ENCRYPTION_KEY || undefined,
    updates: readUpdates(environment),
  };
}
