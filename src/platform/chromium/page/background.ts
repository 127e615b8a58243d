// These functions are serialised and run in the background page or its service worker, so they cannot use
// anything from outside their own bodies.

export interface PageNotification {
  /** Identifies the notification in the service worker's reports. */
  tag: string;
  title: string;
  body: string;
  icon: string;
  buttons: string[];
  silent: boolean;
}

/** The members of the Idle Detection API that are used here. TypeScript's DOM types lack it. */
declare class IdleDetector extends EventTarget {
  readonly screenState: 'locked' | 'unlocked' | null;
  start(options: { threshold: number }): Promise<void>;
}

interface NotificationEvent extends Event {
  readonly notification: Notification;
  /** The clicked button's `action`, or an empty string. */
  readonly action: string;
  waitUntil(work: Promise<unknown>): void;
}

/** Only a service worker's notifications can have buttons. */
export async function showPageNotification(workerUrl: string, notification: PageNotification): Promise<void> {
  const { title, buttons, ...options } = notification;
  await navigator.serviceWorker.register(workerUrl);
  const registration = await navigator.serviceWorker.ready;
  const actions = buttons.map((label, index) => ({ action: String(index), title: label }));
  await registration.showNotification(title, { ...options, actions } as NotificationOptions);
}

/** Closes the notification with the tag, or all of them if the tag is empty. */
export async function closePageNotifications(tag: string): Promise<void> {
  const registration = await navigator.serviceWorker.getRegistration();
  for (const notification of (await registration?.getNotifications({ tag })) ?? []) notification.close();
}

/** The service worker's script. It reports by `fetch`, which also works after Chromium has restarted it. */
export function reportNotificationEvents(reportUrl: string): void {
  for (const type of ['notificationclick', 'notificationclose']) {
    addEventListener(type, (event) => {
      const { notification, action } = event as NotificationEvent;
      notification.close();
      const query = new URLSearchParams({ type, tag: notification.tag, action });
      (event as NotificationEvent).waitUntil(fetch(`${reportUrl}?${query}`));
    });
  }
}

/** Resolves with whether the screen is locked as soon as that differs from `wasLocked`. */
export async function waitForScreenLockChange(wasLocked: boolean): Promise<boolean> {
  // Kept on the window, because a detector that nothing refers to may be garbage collected.
  const page = window as { detector?: IdleDetector };
  if (!page.detector) {
    page.detector = new IdleDetector();
    // This is the smallest threshold allowed. It only applies to the user's idleness, not to the lock state.
    await page.detector.start({ threshold: 60_000 });
  }
  const { detector } = page;
  while ((detector.screenState === 'locked') === wasLocked) {
    await new Promise((resolve) => detector.addEventListener('change', resolve, { once: true }));
  }
  return !wasLocked;
}
