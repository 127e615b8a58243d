/*
 * Draws an outlined square and, with `hasNotifications`, a filled dot on its top right corner.
 * Screen readers skip it, so the button's label has to carry the meaning.
 */
import './AppHeaderNotificationsIcon.css';

export function AppHeaderNotificationsIcon({ hasNotifications }: { hasNotifications: boolean }) {
  return (
    <svg className="AppHeaderNotificationsIcon" viewBox="0 0 24 24" fill="none" aria-hidden="true">
      <rect x="5" y="5" width="14.4" height="14.4" rx="1.6" stroke="currentColor" strokeWidth="1.6" />
      {hasNotifications && <circle cx="19" cy="5" r="4" fill="var(--color-danger)" />}
    </svg>
  );
}
