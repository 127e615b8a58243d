import { readSetting } from '../config/readSetting';
import { getAppVersion } from '../getAppVersion';
import { isMacStore } from '../PlatformConfig';

/** Has the form "https://<public key>@<host>/<project number>". An empty string disables reporting. */
export const ERROR_REPORTING_DSN =
  readSetting('VELMO_ERROR_REPORTING_DSN', 'velmo-error-reporting-dsn') ?? '';

export const ENVIRONMENT = 'production';
export const VALID_ENVIRONMENTS: ReadonlySet<string> = new Set([
  'production',
  'local',
  'none',
  'NETLIFY',
  'beta',
  'dev',
]);

export const RELEASE = `velmo-app@${getAppVersion()}`;
export const APP_STORE = isMacStore() ? 'apple' : 'stripe';

/**
 * Errors from scripts at these URLs are ignored: the analytics stream and a browser-injected error collector.
 */
export const DENY_URLS: readonly RegExp[] = [
  /kinesis\.[\w-]+\.amazonaws\.com/i,
  /error-capture\.example\.com/i,
];

/**
 * Ignored messages: failed chunk loads, and errors from browser extensions and programs that embed the pages.
 */
export const IGNORE_ERRORS: readonly string[] = [
  'ChunkLoadError',
  'Loading CSS chunk',
  '_avast_submit',
  "Cannot set property 'install' of undefined",
  'chrome is not defined',
  'chrome-extension://',
  'chrome-extension',
  'moz-extension://',
  'moz-extension',
  'Extension context invalidated',
  'window.__pad.performLoop',
  "Cannot read property 'contentWindow' of null",
  "Cannot read property 'dataset' of null",
  'RamboxPro',
  'webkit.messageHandlers.contextMenuMessageHandler',
];
