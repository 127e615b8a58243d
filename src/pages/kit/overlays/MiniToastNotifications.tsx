/*
 * Shows queued toasts one at a time inside a status region. `activeId` names the toast that holds
 * the slot, and `isShown` drives its animation. Rendering fills an empty slot from the front of
 * the list, a toast's removal from `notifications` starts its leaving, and `onLeave` frees the
 * slot for the next one.
 */
import { useEffect, useState } from 'react';
import { classNames } from '../fields/classNames';
import { ShouldUpdate } from '../hooks/ShouldUpdate';
import { AnimatedInOut } from '../lists/AnimatedInOut';
import type { QueuedNotification } from './createNotificationFromSpec';
import { FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME } from './focusLock';
import { MiniToastNotification } from './MiniToastNotification';
import { OUTSIDE_EVENT_ALWAYS_IGNORE_CLASSNAMES } from './OutsideEvents';
import './MiniToastNotifications.css';

/** Shows the oldest of the toasts; the next one comes when it has slid out. */
export function MiniToastNotifications({ notifications }: { notifications: readonly QueuedNotification[] }) {
  const [activeId, setActiveId] = useState<string | null>(null);
  const [isShown, setIsShown] = useState(false);
  const active = notifications.find(({ id }) => id === activeId);
  const [first] = notifications;

  // Setting state while rendering makes React render again before it commits, and each condition
  // turns false after its own update, so this cannot loop. Example: if [a, b] becomes [b] while a
  // is shown, `isShown` turns false but `activeId` stays a. Only after `onLeave` has reset it to
  // null does b move in.
  if (activeId === null && first) {
    setActiveId(first.id);
    setIsShown(true);
  } else if (isShown && !active) {
    setIsShown(false);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: a toast that replaces the shown one does not enter.
  useEffect(() => {
    active?.onEnter?.();
  }, [activeId]);

  // The region is rendered even without a toast, because screen readers announce changes inside a
  // live region that already exists.
  return (
    <div
      role="status"
      className={classNames(
        'MiniToastNotifications',
        OUTSIDE_EVENT_ALWAYS_IGNORE_CLASSNAMES,
        FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME,
      )}
    >
      <AnimatedInOut
        isVisible={isShown}
        hasPreEntering
        onLeave={() => setActiveId(null)}
        render={({ props, isPreEntering, isEntering, isLeaving }) => (
          <div
            {...props}
            className={classNames(
              'MiniToastNotifications__toast',
              isPreEntering && 'MiniToastNotifications__toast--isPreEntering',
              isEntering && 'MiniToastNotifications__toast--isEntering',
              isLeaving && 'MiniToastNotifications__toast--isLeaving',
            )}
          >
            <ShouldUpdate shouldUpdate={isShown}>
              {active && <MiniToastNotification {...active} />}
            </ShouldUpdate>
          </div>
        )}
      />
    </div>
  );
}
