import { randomUUID } from 'node:crypto';
import { logError } from '../../../base/logError';
import type { NotificationOptions, ShellNotification } from '../../DesktopShell';
import { EventListeners } from '../../EventListeners';
import type { NativeNotifications } from '../../native/NativeDesktop';
import type { ChromiumPages } from '../ChromiumPages';
import { closePageNotifications, reportNotificationEvents, showPageNotification } from '../page/background';
import { BACKGROUND_URL, type BackgroundPage } from './BackgroundPage';

const WORKER_URL = `${BACKGROUND_URL}worker.js`;
const REPORT_URL = `${BACKGROUND_URL}report`;

/** Shows system notifications through Chromium's Notifications API. */
export class ChromiumNotifications implements NativeNotifications {
  /** `icon` is the URL of a PNG; Chromium doesn't accept SVG. */
  static create(page: BackgroundPage, pages: ChromiumPages, icon: string): ChromiumNotifications {
    const notifications = new ChromiumNotifications(page, icon);
    pages.serveInternal(WORKER_URL, () => ({
      type: 'text/javascript',
      body: `(${reportNotificationEvents})(${JSON.stringify(REPORT_URL)})`,
    }));
    pages.serveInternal(REPORT_URL, (query) => {
      notifications._handleReport(query);
      return { type: 'text/plain', body: '' };
    });
    return notifications;
  }

  readonly buttonLimit = 2;

  /** By tag. Any frame can send a report, so tags are random and cannot be guessed. */
  private readonly _shown = new Map<string, EventListeners>();
  /** Calls run in order, so that closing a notification cannot overtake showing it. */
  private _lastCall: Promise<void> = Promise.resolve();
  private _isQuitting = false;

  constructor(
    private readonly _page: BackgroundPage,
    private readonly _icon: string,
  ) {}

  show({ title, body, buttons = [], isSilent = false }: NotificationOptions): ShellNotification {
    const tag = randomUUID();
    const events = new EventListeners();
    this._shown.set(tag, events);
    const notification = { tag, title, body, buttons, icon: this._icon, silent: isSilent };
    this._enqueue(() =>
      this._page.run('notifications', showPageNotification, WORKER_URL, notification).catch((error) => {
        this._handleClosed(tag);
        throw error;
      }),
    );
    return {
      on: (event: string, listener: (index: number) => void) => events.on(event, listener),
      close: () => {
        if (!this._shown.has(tag)) return;
        this._enqueue(() => this._page.run('notifications', closePageNotifications, tag));
        this._handleClosed(tag);
      },
    };
  }

  /** Call before quitting. The notifications would stay on screen, with nothing to handle a click. */
  closeAll(): Promise<void> {
    this._isQuitting = true;
    if (this._shown.size > 0)
      this._enqueue(() => this._page.run('notifications', closePageNotifications, ''));
    for (const tag of [...this._shown.keys()]) this._handleClosed(tag);
    return this._lastCall;
  }

  private _enqueue(call: () => Promise<void>): void {
    this._lastCall = this._lastCall.then(call).catch((error) => {
      // Chromium may exit before the call has finished, because its windows are already closed.
      if (!this._isQuitting) logError(error, 'ChromiumNotifications');
    });
  }

  private _handleReport(query: URLSearchParams): void {
    const tag = query.get('tag') ?? '';
    if (query.get('type') === 'notificationclick') {
      const action = query.get('action');
      if (action) this._shown.get(tag)?.emit('button', Number(action));
      else this._shown.get(tag)?.emit('click');
    }
    this._handleClosed(tag);
  }

  private _handleClosed(tag: string): void {
    const events = this._shown.get(tag);
    this._shown.delete(tag);
    events?.emit('close');
  }
}
