/*
 * Turns the queue into one toast on screen. `activeId` names that toast and `isShown` says whether
 * it should be visible. When it is removed or is no longer first, `isShown` turns false and the
 * toast slides out, and only `onLeave` clears `activeId`, so that the next render can choose the
 * new first toast. Meanwhile `ShouldUpdate` keeps the old content on screen, though the queue may
 * no longer hold it.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { AnimatedInOut, type AnimatedInOutRenderArgument } from '../animation/AnimatedInOut';
import { useEndIfNotAnimated } from '../animation/useEndIfNotAnimated';
import { FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME } from '../focus/focusLock';
import { ShouldUpdate } from '../hooks/ShouldUpdate';
import { OUTSIDE_EVENT_ALWAYS_IGNORE_CLASSNAMES } from '../overlays/OutsideEvents';
import { getLastRoot } from '../overlays/Portal';
import { classNames } from '../utils/classNames';
import type { QueuedNotification } from './createNotificationFromSpec';
import { dismissOnceRead } from './dismissOnceRead';
import { MiniToastNotification } from './MiniToastNotification';
import { ToastIdContext } from './ToastIdContext';
import './MiniToastNotifications.css';

/** Shows the first toast in the queue. The next toast enters after the current one has slid out. */
export function MiniToastNotifications({ notifications }: { notifications: readonly QueuedNotification[] }) {
  const [activeId, setActiveId] = useState<string | null>(null);
  const [isShown, setIsShown] = useState(false);
  const active = notifications.find(({ id }) => id === activeId);
  const [first] = notifications;

  // Setting state while rendering makes React render again before it shows anything. If A is
  // active and B is put in front of it, A is no longer `first` and starts to leave; when it has
  // left, `activeId` is null and B is chosen. A replacement with the same ID is found as `active`
  // and stays shown.
  if (activeId === null && first) {
    setActiveId(first.id);
    setIsShown(true);
  } else if (isShown && (!active || active !== first)) {
    setIsShown(false);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: replacing a toast must not call onEnter
  useEffect(() => {
    // Also runs when `activeId` is cleared, but then there is no active toast to call.
    active?.onEnter?.();
  }, [activeId]);

  const region = useRef<HTMLDivElement>(null);
  // A toast that is sliding out may still be in the queue, for example when it steps aside. It
  // must not be dismissed as read during that time.
  const shown = isShown ? active : undefined;
  useEffect(() => {
    if (!shown?.leaves || !region.current) return;
    // Leaving uses the same handler as a click on the button, so the caller is told in both cases.
    // Returning the result lets React end the watching when the toast changes or leaves.
    return dismissOnceRead(region.current, shown.leaves, () => shown.onActionClick('DISMISS'));
  }, [shown]);

  // The browser can place toasts above a field only if that comes before them, also if it is in a dialog.
  return createPortal(
    <div
      ref={region}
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
        render={(phase) => (
          <ToastSlide phase={phase}>
            <ShouldUpdate shouldUpdate={isShown}>
              <ToastIdContext value={activeId}>
                {active && <MiniToastNotification {...active} />}
              </ToastIdContext>
            </ShouldUpdate>
          </ToastSlide>
        )}
      />
    </div>,
    getLastRoot(),
  );
}

/**
 * The outer element holds the place of the toast, and the inner one gets the classes of the
 * animation phase, so only the inner one slides.
 */
function ToastSlide({ phase, children }: { phase: AnimatedInOutRenderArgument; children: ReactNode }) {
  const slide = useRef<HTMLDivElement>(null);
  // The leaving phase has to end even where nothing is animated: until `onLeave` runs, `activeId`
  // stays set and no other toast can enter.
  useEndIfNotAnimated(slide, phase);
  return (
    <div className="MiniToastNotifications__area">
      <div
        {...phase.props}
        ref={slide}
        className={classNames(
          'MiniToastNotifications__toast',
          phase.isPreEntering && 'MiniToastNotifications__toast--isPreEntering',
          phase.isEntering && 'MiniToastNotifications__toast--isEntering',
          phase.isLeaving && 'MiniToastNotifications__toast--isLeaving',
        )}
      >
        {children}
      </div>
    </div>
  );
}
