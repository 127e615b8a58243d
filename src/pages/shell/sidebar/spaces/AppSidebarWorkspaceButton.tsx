/*
 * Offers the creation of a workspace, first with a banner above the button and, once that is
 * dismissed, with the button alone. Whether the banner was dismissed is a stored setting, and it
 * also decides the button's label, look and icon. The banner and the button open the same creation
 * dialog, and a deep link can open it too.
 */
import { UserPlus } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useIsCreateWorkspaceBannerDismissed } from '../../../data/settings/userSettingsKeys';
import { useOpenWorkspaceCreation } from '../../../data/workspaces/workspaceDialogs';
import { getButtonLook } from '../../../kit/buttons/buttonLook';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { TeamIllustration } from '../../../kit/placeholders/TeamIllustration';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { isEllipsisActive } from '../../../kit/utils/isEllipsisActive';
import { useDeepLink } from '../../../navigation/deepLinks/DeepLinkerContext';
import './AppSidebarWorkspaceButton.css';

/** The foot of the sidebar, which offers to create a workspace to a user who has none. */
export function AppSidebarWorkspaceButton({ hasTopShadow }: { hasTopShadow: boolean }) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const openCreation = useOpenWorkspaceCreation();
  // A board belongs to a workspace, so a user without one has to create that first.
  useDeepLink('createboard', ({ spaceId }) => spaceId === undefined && openCreation({ source: 'sidebar' }));
  const [isDismissed, setIsDismissed] = useIsCreateWorkspaceBannerDismissed();
  // Stays mounted with or without the banner, which makes it a fit place for the focus after
  // dismissal.
  const button = useRef<HTMLButtonElement>(null);
  const text = useRef<HTMLSpanElement>(null);
  // Measured when the pointer enters the button, because the width and the label can change in
  // between. The tooltip repeats the label, so it is active only if the label is cut off.
  const [isTruncated, setIsTruncated] = useState(false);

  // The argument goes to analytics alone, to tell the two places apart. The deep link above skips
  // this function, so it is not counted as a tap.
  const open = (from: 'banner' | 'CTA') => {
    analytics?.track('create_workspace_tapped', { extra_str1: from });
    openCreation({ source: 'sidebar', showsAdvantages: true });
  };
  const dismiss = () => {
    // Called before the banner goes, since the second click of a double click would no longer meet
    // the close button.
    ignoreDoubleClick();
    setIsDismissed(true);
    // The close button disappears along with the banner, and the focus would be lost with it,
    // leaving keyboard users without a place in the sidebar.
    button.current?.focus();
  };
  // Serves as both the button's text and its tooltip, so the two can't differ.
  const label = formatMessage(isDismissed ? 'AppSidebarWorkspaceButton.add-shared-space' : '_.buttons.tryIt');
  return (
    <div className="AppSidebarWorkspaceButton" data-shadow={hasTopShadow || !isDismissed || undefined}>
      {!isDismissed && (
        <div className="AppSidebarWorkspaceButton__banner">
          <button type="button" className="AppSidebarWorkspaceButton__pitch" onClick={() => open('banner')}>
            <span>{formatMessage('AppSidebarWorkspaceButton.banner.title.new')}</span>
            <TeamIllustration />
          </button>
          <CloseButton
            className="AppSidebarWorkspaceButton__close"
            size="small"
            aria-label={formatMessage('_.buttons.noThanks')}
            onClick={dismiss}
          />
        </div>
      )}
      <TooltipSmallInfo text={label} delay={0} isActive={isTruncated}>
        <button
          ref={button}
          type="button"
          className={`${getButtonLook(isDismissed ? 'plain' : 'quiet')} AppSidebarWorkspaceButton__action`}
          onPointerEnter={() => setIsTruncated(isEllipsisActive(text.current))}
          onClick={() => open('CTA')}
        >
          {isDismissed && <UserPlus aria-hidden />}
          <span ref={text} className="u-cut">
            {label}
          </span>
        </button>
      </TooltipSmallInfo>
    </div>
  );
}
