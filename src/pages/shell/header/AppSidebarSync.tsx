/*
 * Combines the browser's network state, the store's connection and the status of the last save of
 * the user's details into one header button with an explanation below it. A click, a returning
 * network and the reconnect button of the explanation all end in syncNow, which restarts both the
 * sync and the save of the details. The explanation opens by a click while the service is
 * unreachable, and closes by itself once the connection is back and no sync runs.
 */
import { useSetAtom } from 'jotai';
import { RefreshCw, RefreshCwOff } from 'lucide-react';
import { memo, useEffect, useMemo, useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { PromiseStatus } from '../../../model/enums/PromiseStatus';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useAuthRetryUpdateUserDetails } from '../../auth/useAuthRetryUpdateUserDetails';
import { useAuthUpdateUserDetailsStatus } from '../../auth/useAuthUpdateUserDetailsStatus';
import { syncRequestCountAtom } from '../../data/store/syncRequestCountAtom';
import { useSyncConnectivity } from '../../data/store/useSyncConnectivity';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { useOnline } from '../../kit/hooks/useOnline';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { useOutSideClick } from '../../kit/overlays/useOutSideClick';
import { Tooltip2 } from '../../kit/tooltips/Tooltip2';
import { classNames } from '../../kit/utils/classNames';
import { AppHeaderControlButton } from './AppHeaderControlButton';
import './AppSidebarSync.css';

/** Shows the sync status, and starts a sync when clicked. */
export const AppSidebarSync = memo(function AppSidebarSync() {
  const { formatDateAs, formatMessage } = useI18n();
  const analytics = useAnalytics();
  const countRequest = useSetAtom(syncRequestCountAtom);
  const hasNetwork = useOnline();
  const { isOnline, isSyncing, lastUpdate, forceSync } = useSyncConnectivity();
  const detailsStatus = useAuthUpdateUserDetailsStatus();
  const retryUserDetails = useAuthRetryUpdateUserDetails();
  // A rejected save of the user's details makes the button look failed even when the connection
  // works. In that case isUnreachable stays false, so a click retries without opening an
  // explanation.
  const isHealthy = hasNetwork && isOnline && detailsStatus !== PromiseStatus.REJECTED;
  const isRunning = isSyncing || detailsStatus === PromiseStatus.PENDING;
  // Without a network nothing counts as spinning, even if a sync is still marked as running. The
  // button is disabled while it spins, so this keeps it clickable offline, when a click must open
  // the explanation.
  const isSpinning = hasNetwork && isRunning;

  const [isExplanationOpen, setIsExplanationOpen] = useState(false);
  // Sets state during rendering, so React renders again before it shows the outdated explanation.
  // The check of isExplanationOpen ends this after one extra pass. Waiting for isSyncing to be
  // false keeps the text in place during an attempt to reconnect.
  if (isExplanationOpen && hasNetwork && isOnline && !isSyncing) setIsExplanationOpen(false);
  const button = useRef<HTMLButtonElement>(null);
  const explanation = useRef<HTMLDivElement>(null);
  const closeExplanation = useStableCallback(() => setIsExplanationOpen(false));
  // The button counts as inside. Otherwise a click on it could first close the explanation as an
  // outside click, and handleClick would then open it again.
  useOutSideClick([button, explanation], isExplanationOpen ? closeExplanation : undefined);
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, closeExplanation);
  const shortcuts = useMemo(() => [closeShortcut], [closeShortcut]);

  const syncNow = useStableCallback(() => {
    forceSync();
    retryUserDetails();
  });
  // Holds the network state of the previous effect run. It starts with the current value, so
  // mounting with a network starts no sync, whereas a change from false to true does.
  const hadNetwork = useRef(hasNetwork);
  useEffect(() => {
    if (hasNetwork && !hadNetwork.current) {
      setIsExplanationOpen(false);
      syncNow();
    }
    hadNetwork.current = hasNetwork;
  }, [hasNetwork, syncNow]);

  const isUnreachable = !hasNetwork || !isOnline;
  // Without a network, a click just toggles the explanation and is neither tracked nor counted.
  // With a network but no service, it toggles the explanation and also tries to sync. When both
  // are there, it syncs.
  const handleClick = () => {
    if (isUnreachable) setIsExplanationOpen(!isExplanationOpen);
    if (!hasNetwork) return;
    analytics?.track('clicked_sync_now');
    countRequest((count) => count + 1);
    syncNow();
  };

  const time = formatDateAs(lastUpdate, 'h:mma');
  const title = formatMessage('AppSidebarSync.button.title', {
    lastUpdateDateFormatted: formatDateAs(lastUpdate, 'D/M'),
    lastUpdateTimeFormatted: time,
  });
  // The crossed-out icon is for a failure at rest. During a retry the normal icon spins, although
  // the failure class stays until the state is healthy again.
  const Icon = isHealthy || isSpinning ? RefreshCw : RefreshCwOff;
  return (
    <>
      <AppHeaderControlButton
        ref={button}
        label={formatMessage('AppSidebarSync.button.label')}
        title={isExplanationOpen ? undefined : title}
        disabled={isSpinning}
        isExpanded={isUnreachable ? isExplanationOpen : undefined}
        onClick={handleClick}
      >
        <Icon
          className={classNames(
            'AppSidebarSync',
            !isHealthy && 'AppSidebarSync--failure',
            isSpinning && 'AppSidebarSync--running',
          )}
          data-testid={isSpinning ? 'app-sidebar-sync-running' : 'app-sidebar-sync-idle'}
          aria-hidden
        />
      </AppHeaderControlButton>
      <Tooltip2
        from={button}
        isVisible={isExplanationOpen}
        position="bottom-end"
        animationDelay={0}
        className="AppSidebarSync__tooltip"
      >
        <KeyboardShortcutsGlobal shortcuts={shortcuts}>
          <div ref={explanation} role="status">
            {hasNetwork ? <ServerIsDown time={time} onReconnect={syncNow} /> : <BrowserOffline />}
          </div>
        </KeyboardShortcutsGlobal>
      </Tooltip2>
    </>
  );
});

/**
 * Needs no button, because the effect above syncs as soon as the network returns.
 */
function BrowserOffline() {
  return (
    <>
      <h2>
        <FormattedMessage id="AppSidebarSync.offline.title" />
      </h2>
      <p>
        <FormattedMessage id="AppSidebarSync.offline.info" />
      </p>
    </>
  );
}

/**
 * Its button calls syncNow directly, so a reconnect from here is not tracked or added to the
 * request count, and the explanation stays open until the sync has succeeded.
 */
function ServerIsDown({ time, onReconnect }: { time: string; onReconnect: () => void }) {
  return (
    <>
      <h2>
        <FormattedMessage id="AppSidebarSync.serverIsDown.title" />
      </h2>
      <p>
        <FormattedMessage id="AppSidebarSync.serverIsDown.info" values={{ lastUpdateFormatted: time }} />
      </p>
      <p>
        <FormattedMessage id="AppSidebarSync.offline.info" />
      </p>
      <ButtonInlineText theme="action" onClick={onReconnect}>
        <FormattedMessage id="AppSidebarSync.serverIsDown.reconnectButton" />
      </ButtonInlineText>
    </>
  );
}
