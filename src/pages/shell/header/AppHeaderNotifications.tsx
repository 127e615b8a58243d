/*
 * Shows the bell with its unread mark and, once its code is loaded, the popover with the
 * notification centre. The parent holds the open state; clicks on the bell, clicks outside, the
 * content's close action and a deep link all change it through `onOpenChange`. Unread
 * notifications and smart cards are read here, since the bell needs them even while the popover is
 * closed. Opening can also close a side panel of the current screen.
 */
import { useSetAtom } from 'jotai';
import { type RefObject, useMemo, useRef, useState } from 'react';
import { useMatch } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { myCalendarSidebarState } from '../../data/calendar/myCalendar/myCalendarSettings';
import { useMyDaySidebarOpenState } from '../../data/myDay/useMyDaySidebarOpenState';
import type { NotificationFilter } from '../../data/notifications/useNotificationList';
import { useSmartCards } from '../../data/notifications/useSmartCards';
import { useSyncUserNotifications2 } from '../../data/notifications/useSyncUserNotifications2';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useOutSideClick } from '../../kit/overlays/useOutSideClick';
import { Tooltip2 } from '../../kit/tooltips/Tooltip2';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import { AppHeaderControlButton } from './AppHeaderControlButton';
import { AppHeaderNotificationsIcon } from './AppHeaderNotificationsIcon';

/**
 * Created once for the module, so that rendering the bell again doesn't create another loader.
 */
const lazyContent = new LazyModule(() => import('../../screens/notifications/AppHeaderNotificationsContent'));

interface AppHeaderNotificationsProps {
  /**
   * Held by `AppHeader`, whose style and backdrop depend on it too.
   */
  isOpen: boolean;
  onOpenChange: (isOpen: boolean) => void;
  /** The header, under whose end the popover opens. */
  parentElementRef: RefObject<HTMLElement | null>;
}

/** The header's bell, which opens the notification centre. */
export function AppHeaderNotifications({
  isOpen,
  onOpenChange,
  parentElementRef,
}: AppHeaderNotificationsProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { hasUnreadNotifications } = useSyncUserNotifications2();
  const smartCards = useSmartCards();
  // Empty until the module has loaded, and until then no popover is rendered, even if `isOpen` is
  // already true.
  const content = useLazyModule(lazyContent, isOpen);
  // Kept here rather than in the content, so the chosen filter lasts as long as the bell is
  // mounted.
  const [filter, setFilter] = useState<NotificationFilter>('all');
  const button = useRef<HTMLButtonElement>(null);
  const panel = useRef<HTMLElement>(null);
  // The popover is placed by the header, but the bell is its opener and gets the focus back.
  const anchor = useMemo(
    () => ({
      // Measures the header at each call, so a changed layout is taken into account. Without a
      // mounted header, the result is an empty rectangle at 0, 0.
      getBoundingClientRect: () => parentElementRef.current?.getBoundingClientRect() ?? new DOMRect(),
      // A getter, because the ref is still null when the memo runs in the first render. A plain
      // property would keep that null.
      get contextElement() {
        return button.current as Element;
      },
    }),
    [parentElementRef],
  );
  const close = () => onOpenChange(false);
  // The bell counts as inside. Otherwise a click on it could close the popover as an outside click
  // and then open it again through `onClick`. While closed, there is no handler.
  useOutSideClick([button, panel], isOpen ? close : undefined);

  const isMyDay = useMatch({ path: ROUTES_PATHS.myday, end: false }) !== null;
  const { closeSideBar } = useMyDaySidebarOpenState();
  const isMyCalendar = useMatch({ path: ROUTES_PATHS.myCalendar, end: false }) !== null;
  const setCalendarPanelOpen = useSetAtom(myCalendarSidebarState);
  // Passes true instead of toggling, so a link that arrives while the popover is open leaves it
  // open. It has an analytics event of its own, apart from that of the click.
  useDeepLink('opennotificationcenter', () => {
    if (isMyDay) closeSideBar();
    onOpenChange(true);
    analytics?.track('entered_notification_center_by_deep_link');
  });

  const title = formatMessage('AppHeaderNotifications.button.notifications');
  return (
    <>
      <AppHeaderControlButton
        ref={button}
        label={hasUnreadNotifications ? formatMessage('AppHeaderNotifications.button.unread') : title}
        title={isOpen ? undefined : title}
        isExpanded={isOpen}
        onClick={() => {
          // `isOpen` is still the state before the click here, so `!isOpen` means that this click
          // opens the popover. Closing is not tracked.
          if (!isOpen) analytics?.track('entered_notification_center');
          if (!isOpen && isMyCalendar) setCalendarPanelOpen(false);
          onOpenChange(!isOpen);
        }}
      >
        <AppHeaderNotificationsIcon hasNotifications={hasUnreadNotifications || !!smartCards?.length} />
      </AppHeaderControlButton>
      {content && (
        <Tooltip2 from={anchor} isVisible={isOpen} position="bottom-end" offset={0} animationDelay={0}>
          <content.AppHeaderNotificationsContent
            ref={panel}
            smartCards={smartCards}
            filter={filter}
            onFilterChange={setFilter}
            onClose={close}
          />
        </Tooltip2>
      )}
    </>
  );
}
