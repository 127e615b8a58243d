/*
 * Shows a switch for a board's public link, with the address and a copy button while the link is
 * on. The stored `publicViewUrl` decides whether it is on; the component keeps no copy of that
 * state. During a request, the requested position takes precedence, and afterwards the display
 * follows the store again.
 */
import { Link } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useSyncBoardPublicView } from '../../data/boards/useSyncBoardPublicView';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { CopyButton } from '../../kit/buttons/copy/CopyButton';
import { useCopyLink } from '../../kit/buttons/copy/useCopyLink';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { Switch } from '../../kit/toggles/Switch';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { classNames } from '../../kit/utils/classNames';
import './ExternalLinkManager.css';

interface ExternalLinkManagerProps {
  boardId: string;
  className?: string | undefined;
  /** The link can then only be turned off. */
  disableToggleOn?: boolean | undefined;
}

/** Turns a board's public read-only link on and off. */
export function ExternalLinkManager({
  boardId,
  className,
  disableToggleOn = false,
}: ExternalLinkManagerProps) {
  const { formatMessage } = useI18n();
  const url = useSyncQueryModelById('board', boardId)?.publicViewUrl;
  const { syncEnablePublicView, syncDisablePublicView } = useSyncBoardPublicView();
  const copyLink = useCopyLink();
  const toasts = useMiniToastNotifications();
  // `null` when no request is running, otherwise the position the switch was moved to. Without a
  // stored URL, turning it on shows `true` at once; if the request fails, this returns to `null`
  // and `!!url` gives `false` again.
  const [requested, setRequested] = useState<boolean | null>(null);
  const isBusy = requested !== null;
  const guide = formatMessage('ExternalLinkManager.copyLink.guide');

  // A new link is also copied. The copying is not awaited, so the busy state ends without waiting
  // for it.
  async function toggle(isOn: boolean) {
    if (isBusy) return;
    setRequested(isOn);
    try {
      if (isOn) void copyLink((await syncEnablePublicView({ id: boardId })).url);
      else await syncDisablePublicView({ id: boardId });
    } catch (error) {
      toasts.set(errorNotification(<RequestErrorMessage error={error} fallback="_.auth.errors.unknown" />));
    } finally {
      // Runs after success and failure alike. Otherwise the switch would stay busy and ignore
      // further changes.
      setRequested(null);
    }
  }

  return (
    <div className={classNames('ExternalLinkManager', className)}>
      {url && !isBusy ? <CopyButton link={url} /> : <Link className="u-small-icon" aria-hidden />}
      <TooltipSmallInfo
        className="ExternalLinkManager__text u-cut"
        text={formatMessage('ExternalLinkManager.copyLink.tooltip', { newLine: <br /> })}
      >
        {url && !isBusy ? <bdi>{url}</bdi> : guide}
      </TooltipSmallInfo>
      {isBusy && <LoadingSpinnerIcon />}
      <Switch
        label={guide}
        checked={requested ?? !!url}
        disabled={disableToggleOn && !url}
        onChange={(isOn) => void toggle(isOn)}
      />
    </div>
  );
}
