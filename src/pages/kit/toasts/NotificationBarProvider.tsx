/*
 * Keeps the outlets that descendants register in a map and draws at most one of them as a bar
 * before the children. An outlet reaches the map through the service in context. Each change
 * replaces the map, which renders the provider again, and `getFirstOutlet` then picks what to
 * show. A second context tells descendants whether a bar is showing.
 */
import { type MouseEvent, type ReactNode, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { CloseButton } from '../buttons/CloseButton';
import { classNames } from '../utils/classNames';
import {
  NotificationBarContext,
  type NotificationBarOutletRecord,
  NotificationBarTheme,
  NotificationBarVisibilityContext,
} from './NotificationBarContext';
import './NotificationBarProvider.css';

type Outlets = ReadonlyMap<string, NotificationBarOutletRecord>;

/** Returns the first visible outlet with high priority, or else the first visible outlet. */
export function getFirstOutlet(outlets: Outlets): NotificationBarOutletRecord | undefined {
  const visible = [...outlets.values()].filter(({ isVisible }) => isVisible);
  // A map iterates in insertion order, so among equals the earliest entry wins. An outlet that was
  // deleted and set again counts as the latest.
  return visible.find(({ priority }) => priority === 'high') ?? visible[0];
}

function createOutletService(
  update: (change: (outlets: Map<string, NotificationBarOutletRecord>) => void) => void,
) {
  const deleteOutlet = (id: string) => update((outlets) => outlets.delete(id));
  return {
    deleteOutlet,
    setOutlet(outlet: NotificationBarOutletRecord) {
      // Without content, such as null or an empty string, the outlet is removed, so it can't win
      // over one that has something to show.
      if (outlet.element) update((outlets) => outlets.set(outlet.id, outlet));
      else deleteOutlet(outlet.id);
    },
  };
}

/** Renders the bar at the top of the window. Descendants provide its content with `NotificationBarOutlet`. */
export function NotificationBarProvider({ children }: { children?: ReactNode }) {
  const [outlets, setOutlets] = useState<Outlets>(new Map());
  // Created once, so the context value stays the same and the effects of outlets that depend on it
  // don't run again on each render.
  const [service] = useState(() =>
    createOutletService((change) =>
      setOutlets((current) => {
        // React skips the render if it gets the same map back, so the change goes into a copy.
        const next = new Map(current);
        change(next);
        return next;
      }),
    ),
  );
  const outlet = getFirstOutlet(outlets);

  return (
    <NotificationBarContext value={service}>
      <NotificationBarVisibilityContext value={!!outlet}>
        {outlet && <NotificationBar outlet={outlet} />}
        {children}
      </NotificationBarVisibilityContext>
    </NotificationBarContext>
  );
}

function NotificationBar({ outlet }: { outlet: NotificationBarOutletRecord }) {
  const { formatMessage } = useI18n();
  const { element, theme, onClick, onClose } = outlet;
  const handleClose = (event: MouseEvent) => {
    // Else the click would bubble to the bar and call its `onClick` as well.
    event.stopPropagation();
    onClose?.(event);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: clickable content also includes a button
    // biome-ignore lint/a11y/useKeyWithClickEvents: clickable content also includes a button
    <div
      className={classNames(
        'NotificationBarProvider',
        theme === NotificationBarTheme.WARNING && 'NotificationBarProvider--warningTheme',
        theme === NotificationBarTheme.INFO && 'NotificationBarProvider--infoTheme',
        onClick && 'NotificationBarProvider--hasClickHandler',
      )}
      onClick={onClick}
    >
      {element}
      {onClose && (
        <CloseButton
          size="small"
          className="NotificationBarProvider__close"
          aria-label={formatMessage('_.buttons.dismiss')}
          onClick={handleClose}
        />
      )}
    </div>
  );
}
