/*
 * Renders the notification dialog: a filter and a "Clear all" button above the menu, and the
 * shortcut that closes it all. The parent owns the filter and the panel's ref, while the menu
 * reports back whether it has notifications, which helps decide if the tools appear. Clearing and
 * filtering both change the menu's key, which mounts the menu anew. The panel's height is
 * therefore measured before either change, and clearing first moves the focus to the panel,
 * because the pressed button can vanish.
 */
import { type CSSProperties, type RefObject, useEffect, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import type { SmartCardData } from '../../data/notifications/smartCardRequests';
import type { NotificationFilter } from '../../data/notifications/useNotificationList';
import { useSyncNotificationCenter } from '../../data/notifications/useSyncNotificationCenter';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../../kit/keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { SimpleSelect } from '../../kit/selects/SimpleSelect';
import { briefErrorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { classNames } from '../../kit/utils/classNames';
import { NotificationCenterMenu } from './NotificationCenterMenu';
import './AppHeaderNotificationsContent.css';

/**
 * The order is that of the items in the select. The values also complete the message ids, so
 * 'important' is labelled by `AppHeader.notificationFilter.important`, and a new filter needs a
 * message as well.
 */
const FILTERS = ['all', 'important'] as const;

interface AppHeaderNotificationsContentProps {
  /**
   * Filled with the section below, which has a tabIndex of -1 so that it can take the focus from
   * code without being a Tab stop.
   */
  ref: RefObject<HTMLElement | null>;
  /** Null while they are loading. */
  smartCards: readonly SmartCardData[] | null;
  filter: NotificationFilter;
  onFilterChange: (filter: NotificationFilter) => void;
  onClose: () => void;
}

/** The content of the popover behind the header's bell. */
export function AppHeaderNotificationsContent({
  ref,
  smartCards,
  filter,
  onFilterChange,
  ...props
}: AppHeaderNotificationsContentProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();
  const { clear } = useSyncNotificationCenter();
  const onClose = useStableCallback(props.onClose);
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, () => onClose());
  // Part of the menu's key: the first clearing under 'all' turns `0-all` into `1-all`, so React
  // drops the old menu with its state, such as an expanded list. Any value above 0 also removes
  // the class for the opening state.
  const [clearCount, setClearCount] = useState(0);
  // Set by the menu from a layout effect, so the tools appear in the same paint as the rows they
  // belong to.
  const [hasNotifications, setHasNotifications] = useState(false);
  // Without this, a filter that matches nothing would hide the control that switches it off.
  const [wasFiltered, setWasFiltered] = useState(false);
  // Setting state while rendering makes React render again at once, before the children. The check
  // of wasFiltered is what ends this: without it, a filter of 'important' would loop forever.
  // Nothing sets it back while the panel is mounted.
  if (filter !== 'all' && !wasFiltered) setWasFiltered(true);
  const [hasShownSpinner, setHasShownSpinner] = useState(false);

  const [lastHeight, setLastHeight] = useState<number>();
  // Has to run while the old content is still laid out, since the height is handed to the
  // stylesheet for the time after the change. Without an element the height is undefined and the
  // custom property is left out.
  const keepHeight = () => setLastHeight(ref.current?.offsetHeight);

  // Also given to the menu, which calls it when its own focused control is about to go. It returns
  // nothing, so it can serve directly as the effect below without React taking a result for a
  // cleanup function.
  const focusPanel = useStableCallback(() => ref.current?.focus({ preventScroll: true }));
  useEffect(focusPanel, [focusPanel]);

  const clearAll = async () => {
    analytics?.track('notification_tapped_clear');
    // Before the request, because the button that was pressed is removed once there are no
    // notifications, and the focus would be lost with it.
    focusPanel();
    try {
      await clear();
      keepHeight();
      // Reached only if the request succeeded. After a failure the key stays the same, so the list
      // remains as it was beneath the toast.
      setClearCount((count) => count + 1);
    } catch (error) {
      VelmoErrorReporter.captureException(error);
      toasts.set(briefErrorNotification(<RequestErrorMessage error={error} />));
    }
  };

  const title = formatMessage('AppHeaderNotifications.button.notifications');
  return (
    <KeyboardShortcutsGlobalOverride shortcuts={[closeShortcut]}>
      <section
        ref={ref}
        className={classNames(
          'AppHeaderNotificationsContent',
          clearCount === 0 && !wasFiltered && 'AppHeaderNotificationsContent--isOpening',
          hasShownSpinner && 'AppHeaderNotificationsContent--keepsHeight',
        )}
        style={
          { '--AppHeaderNotificationsContent-last-height': lastHeight && `${lastHeight}px` } as CSSProperties
        }
        role="dialog"
        aria-label={title}
        tabIndex={-1}
        onAnimationEnd={({ animationName }) => {
          // Animation events bubble, so those of elements inside the panel arrive here too and are
          // told apart by name. Once set, the flag stays for as long as the panel is mounted.
          if (animationName === 'AppHeaderNotificationsContent-wait') setHasShownSpinner(true);
        }}
      >
        {(hasNotifications || wasFiltered) && (
          <div className="AppHeaderNotificationsContent__tools">
            <SimpleSelect
              label={formatMessage('AppHeader.notificationFilter.label')}
              triggerClassName="AppHeaderNotificationsContent__filter"
              value={filter}
              items={FILTERS.map((value) => ({
                value,
                label: formatMessage(`AppHeader.notificationFilter.${value}`),
              }))}
              onValueChange={(value) => {
                analytics?.track('notification_tapped_filter', { extra_str1: value });
                // Before the parent hears of the new filter, because that changes the menu's key
                // and replaces the content to be measured.
                keepHeight();
                onFilterChange(value);
              }}
            />
            {filter === 'all' && hasNotifications && (
              <ButtonInlineText theme="action" onClick={clearAll}>
                {formatMessage('AppHeader.notifications.clearAll')}
              </ButtonInlineText>
            )}
          </div>
        )}
        <NotificationCenterMenu
          key={`${clearCount}-${filter}`}
          filter={filter}
          smartCards={smartCards}
          onClose={onClose}
          onFocusLost={focusPanel}
          onHasNotificationsChange={setHasNotifications}
        />
      </section>
    </KeyboardShortcutsGlobalOverride>
  );
}
