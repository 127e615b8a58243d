/*
 * Builds the script that sets up a page before the application's own code uses it. Each function
 * is inserted as source text and called in place, with its settings written into the script as
 * JSON, so nothing from this module's scope is reachable there. The connection comes first because
 * the watchers report through it, and the bridge comes last with the connection's channel.
 */
import { randomUUID } from 'node:crypto';
import { createPlainDataCodec } from '../../base/plainData';
import { SYMBOL_KEY_NAMES } from '../../base/SYMBOL_KEY_NAMES';
import { READ_URL } from './ChromiumPages';
import type { PagePreparation } from './PageConnection';
import { guardDrags } from './page/guardDrags';
import { hideLinkAddresses } from './page/hideLinkAddresses';
import { nameBlankPage } from './page/nameBlankPage';
import { openPageConnection, type PageConnectionSettings } from './page/openPageConnection';
import { reportMissingScripts } from './page/reportMissingScripts';
import { showTitleEarly } from './page/showTitleEarly';
import { watchKeys } from './page/watchKeys';
import { MAY_OPEN_WINDOW, watchPage } from './page/watchPage';

export interface PreparationOptions {
  platform: string;
  osVersion: string;
  isHeadless: boolean;
  /** The bridge's source code. It runs with the variable `channel` in scope. */
  bridge: string;
}

export function preparePages({
  platform,
  osVersion,
  isHeadless,
  bridge,
}: PreparationOptions): PagePreparation {
  // Random names for each call. The script receives them in its settings and the caller gets the
  // same pair back, so both ends agree.
  const binding = `velmo-${randomUUID()}`;
  const receiver = `velmo-${randomUUID()}`;
  const settings: PageConnectionSettings = {
    platform,
    osVersion,
    binding,
    receiver,
    readUrl: READ_URL,
  };
  const behaviour = { mayOpenWindow: MAY_OPEN_WINDOW, isHeadless };
  // An error after the connection has opened is reported as "failed" and thrown again, and
  // `removeTitle` runs in either case.
  const script = `(() => {
(${nameBlankPage})();
const connection = (${openPageConnection})(${JSON.stringify(settings)}, (${createPlainDataCodec})());
if (!connection) return;
const removeTitle = (${showTitleEarly})();
try {
(${reportMissingScripts})(connection);
(${watchPage})(connection, ${JSON.stringify(behaviour)});
(${watchKeys})(connection, ${JSON.stringify(SYMBOL_KEY_NAMES)});
(${guardDrags})();
${isHeadless ? '' : `(${hideLinkAddresses})();`}
((channel) => {
${bridge}
})(connection.channel);
} catch (error) {
connection.sendToShell(['failed']);
throw error;
} finally {
  removeTitle();
}
})();`;
  return { binding, receiver, script };
}
