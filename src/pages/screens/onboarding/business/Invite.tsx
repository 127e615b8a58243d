/*
 * Puts the address field above one further action, the invite link unless the caller replaces it.
 */
import type { ReactNode } from 'react';
import { InviteLinkButton } from '../InviteLinkButton';
import { TeammatesField, type TeammatesFieldProps } from '../TeammatesField';
import './Invite.css';

interface InviteProps extends TeammatesFieldProps {
  workspaceId: string;
  /** Replaces the button that copies the workspace's invite link. */
  bottomButtonOverride?: ReactNode;
}

export function Invite({ workspaceId, bottomButtonOverride, ...fieldProps }: InviteProps) {
  // The || lets an override of false, as a failed condition gives, keep the link button.
  return (
    <div className="Invite">
      <TeammatesField {...fieldProps} />
      {bottomButtonOverride || <InviteLinkButton workspaceId={workspaceId} label="Invite members via link" />}
    </div>
  );
}
