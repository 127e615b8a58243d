/*
 * Shows the session offer as a sticky that can start in its large form. It does so if isAutomatic
 * is true, which takes the workspace's auto_open_calendly flag and the user's right to create
 * boards. Closing the large automatic form removes the flag and brings the sticky back small;
 * closing that one sets the dismissal setting, which ends the offer.
 */
import { useI18n } from '../../../../i18n/useI18n';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useOnboardingVisibility } from '../../../data/account/useOnboardingVisibility';
import { useIsScheduleOnboardingSessionDismissed } from '../../../data/settings/userSettingsKeys';
import { useSyncUpdateSpaces } from '../../../data/workspaces/useSyncUpdateSpaces';
import { useTeamWorkspacePermissions } from '../../../data/workspaces/useTeamWorkspacePermissions';
import { Sticky2 } from '../../../kit/sticky/Sticky2';
import { Calendly } from './Calendly';
import { Confetti } from './Confetti';
import { StickyOffer } from './StickyOffer';
import { SessionPicture } from './stickyPictures';

/** Offers a free session with an expert. For larger teams, it first opens by itself. */
export function ScheduleOnboardingSession({ space }: { space: SpaceRecord }) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { isOnboardingVisible } = useOnboardingVisibility();
  const [, setIsDismissed] = useIsScheduleOnboardingSessionDismissed();
  const updateSpaces = useSyncUpdateSpaces();
  const { canUserCreateBoard } = useTeamWorkspacePermissions(space);
  // Guests can't change the workspace, so the offer would open again each time they close it.
  const isAutomatic = canUserCreateBoard && space.metadata?.auto_open_calendly === true;
  // Stands after the hooks, since React needs the same hooks on each render. Nothing is dismissed
  // here, so the offer can still appear once the onboarding is gone.
  if (isOnboardingVisible) return null;

  function close(isMaximized: boolean): void {
    // With isAutomatic true, close(true) ends in this branch, while close(false) goes on to the
    // dismissal. With isAutomatic false, both dismiss.
    if (isAutomatic && isMaximized) {
      // It comes back in its small form.
      const { auto_open_calendly: _, ...value } = { ...space.metadata };
      // value carries the other metadata keys along. Without the flag isAutomatic turns false, the
      // key of Sticky2 changes from 'true' to 'false', and the new instance starts with
      // initialMaximized false.
      updateSpaces([{ id: space.id, key: 'metadata', value }]);
      return;
    }
    setIsDismissed(true);
    analytics?.track('schedule_session_banner_dismissed', { extra_str1: isMaximized ? 'large' : 'small' });
  }

  const title = formatMessage('_.onboarding.calendly.thumbnailTitle');
  return (
    <Sticky2
      key={String(isAutomatic)}
      label={title}
      initialMaximized={isAutomatic}
      noHiddenOverflow
      onMount={() => analytics?.track('schedule_session_banner_showed')}
      onMaximize={() => {
        // The automatic form is tracked together with its confetti; otherwise the opening counts
        // as a tap on the banner.
        if (isAutomatic) {
          const extras = { extra_str1: 'schedule_session', extra_str2: space.id };
          analytics?.track('ob_last_step_confetti', extras);
        } else analytics?.track('schedule_session_banner_tapped');
      }}
      onClose={({ isMaximized }) => close(isMaximized)}
    >
      {{
        thumbnail: (
          <StickyOffer
            picture={<SessionPicture />}
            title={title}
            action={formatMessage('_.onboarding.calendly.thumbnailAction')}
          />
        ),
        maximized: (
          <Calendly
            onClose={() => close(true)}
            extraMaximizedContent={
              isAutomatic && (
                <>
                  <Confetti />
                  <p className="Calendly__offer">{formatMessage('_.onboarding.calendly.unlocked-offer')}</p>
                </>
              )
            }
          />
        ),
      }}
    </Sticky2>
  );
}
