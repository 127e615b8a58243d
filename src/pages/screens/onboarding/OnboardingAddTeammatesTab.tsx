/*
 * Lays out the field for teammates' addresses, a count of them and the button for the invite link.
 * The tab holds no state of its own: apart from the workspace's ID, all props go on to
 * `TeammatesField`, and the count comes from the same `values`.
 */
import { useId } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { InviteLinkButton } from './InviteLinkButton';
import { TeammatesField, type TeammatesFieldProps } from './TeammatesField';
import './OnboardingAddTeammatesTab.css';

/** Collects the e-mail addresses of the user's team, and offers the workspace's invite link. */
export function OnboardingAddTeammatesTab({
  workspaceId,
  ...fieldProps
}: TeammatesFieldProps & { workspaceId: string }) {
  const { formatMessage } = useI18n();
  const titleId = useId();
  // Zero leaves the status empty, 1 takes the singular message, and 2 or more the plural. The
  // status element itself stays in the page, so that screen readers announce changes of its text.
  const count = fieldProps.values.length;
  return (
    <section className="OnboardingAddTeammatesTab" aria-labelledby={titleId}>
      <h1 id={titleId}>{formatMessage('OnboardingAddTeammatesTab.header')}</h1>
      <TeammatesField {...fieldProps} />
      <div className="OnboardingAddTeammatesTab__foot">
        <span role="status">
          {count > 0 &&
            formatMessage(
              count === 1
                ? 'OnboardingAddTeammatesTab.email-detected'
                : 'OnboardingAddTeammatesTab.email-detected.plural',
              { count },
            )}
        </span>
        <InviteLinkButton
          workspaceId={workspaceId}
          label={formatMessage('OnboardingAddTeammatesTab.copy-join-link')}
        />
      </div>
    </section>
  );
}
