/*
 * Builds the objects of the page API around one shared channel and returns them as a frozen
 * object. The blocking reads are fetched in one batch first, then the storage, sync and other
 * objects are created on the wrapped channel. The sync records arrive later, through a load that
 * does not block creation, so `sync` exists before it holds data. Auth is the exception: it is
 * built only when the page calls `createAuth`.
 */
import type { PageChannel } from '../base/PageChannel';
import type { I18nLocaleLoader } from '../i18n/locale/I18nLocaleLoader';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';
import { DesktopStorageConfig } from '../model/ipc/DesktopStorageConfig';
import type { TextFieldCommand } from '../model/ipc/TextFieldCommand';
import { isMacStore } from '../model/PlatformConfig';
import type { SyncIpcSnapshot } from '../model/store/SyncStoreSnapshot';
import { createDesktopNewTaskModalBridge } from './createDesktopNewTaskModalBridge';
import { createDesktopThirdPartyAuthBridge } from './createDesktopThirdPartyAuthBridge';
import { createDesktopUpdateApplicationBridge } from './createDesktopUpdateApplicationBridge';
import { createDownloadsBridge } from './createDownloadsBridge';
import { createSaveStatusBridge } from './createSaveStatusBridge';
import { DesktopAbServicePrerender } from './DesktopAbServicePrerender';
import { DesktopAuthPrerender } from './DesktopAuthPrerender';
import { DesktopDeepLinksPrerender } from './DesktopDeepLinksPrerender';
import { DesktopIpc } from './DesktopIpc';
import { DesktopNotificationsManagerPrerender } from './DesktopNotificationsManagerPrerender';
import { DesktopStorageRenderer } from './DesktopStorageRenderer';
import { DesktopSyncPrerender } from './DesktopSyncPrerender';
import { DesktopTimeTrackerPrerender } from './DesktopTimeTrackerPrerender';
import { readAhead } from './readAhead';

/** The blocking reads of the objects below. */
const START_READS = [DesktopStorageConfig.GET_ALL, DesktopIpcAction.NOTIFICATIONS_READ_MUTE];

/** Creates the API through which a page reaches the main process. Pages have no other access to it. */
export function createVelmoDesktopBridge(pageChannel: PageChannel) {
  // Pass this wrapper, not `pageChannel`, to the objects below. It answers the first read without
  // parameters of each message in `START_READS` from the batch. A second read of the same message
  // goes to the real channel and blocks again.
  const channel = readAhead(pageChannel, START_READS);
  const storage = new DesktopStorageRenderer(channel);
  const abService = DesktopAbServicePrerender.create(channel);
  const sync = new DesktopSyncPrerender(channel);
  // The bridge is returned before this callback runs, so code that needs the records must wait for
  // `syncLoaded`. If the load or `sync.load` fails, the promise rejects and the performance mark
  // is not set.
  const syncLoaded = channel.load(DesktopIpcAction.READ_SYNC).then((snapshot) => {
    sync.load(snapshot as SyncIpcSnapshot);
    performance.mark('mirror complete');
  });
  const thirdPartyAuth = createDesktopThirdPartyAuthBridge(channel);
  const appUpdater = createDesktopUpdateApplicationBridge(channel);
  const notificationManager = DesktopNotificationsManagerPrerender.create(channel);
  const newTaskModal = createDesktopNewTaskModalBridge(channel);
  // The freeze is shallow: properties cannot be replaced, but it does not freeze the objects they
  // hold.
  return Object.freeze({
    osVersion: channel.osVersion,
    abService,
    appUpdater,
    // The locale loader comes from the caller, so auth cannot be built with the rest. It shares
    // the bridge's channel and storage.
    createAuth: (i18nLocaleLoader: I18nLocaleLoader) =>
      DesktopAuthPrerender.create({ channel, storage, i18nLocaleLoader }),
    deepLinks: DesktopDeepLinksPrerender.create(channel),
    downloads: createDownloadsBridge(channel),
    editTextField: (command: TextFieldCommand) => channel.send(DesktopIpcAction.EDIT_TEXT_FIELD, command),
    ipc: new DesktopIpc(channel),
    newTaskModal,
    notificationManager,
    platform: channel.platform,
    saveStatus: createSaveStatusBridge(channel),
    storage,
    sync,
    /** Resolves once `sync` holds the records. */
    syncLoaded,
    thirdPartyAuth,
    /**
     * Only available in the Mac App Store build. This is a getter because the build type is read from the
     * document, which has not loaded yet when the bridge is created.
     */
    get rateUs() {
      // The check runs on each access and creates a new function each time, so two reads of
      // `rateUs` are not equal by identity.
      return isMacStore() ? () => channel.send(DesktopIpcAction.RATE_US) : undefined;
    },
    timeTracker: DesktopTimeTrackerPrerender.create(channel),
  });
}

/**
 * Derived from the return value, so a member added above is in the type without a second
 * declaration.
 */
export type VelmoDesktopBridge = ReturnType<typeof createVelmoDesktopBridge>;
