import { type ReactNode, type UIEvent, useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { captureException } from '../../../model/utils/captureException';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { SearchedList } from '../../kit/fields/SearchedList';
import { SearchField } from '../../kit/fields/SearchField';
import { useAnnounceAdded } from '../../kit/hooks/useAnnounceAdded';
import { useDelayedAnnouncement } from '../../kit/hooks/useDelayedAnnouncement';
import { FixedHeightList } from '../../kit/lists/FixedHeightList';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { normalizeMemberQuery, type Person, readEmails } from './memberSearch';
import { useAddBoardMember } from './useAddBoardMember';
import './MemberPicker.css';

/** In pixels. */
export const MEMBER_ROW_HEIGHT = 52;
export const MEMBER_SEARCH_HEIGHT = 56;

interface MemberPickerProps<M extends Person> {
  query: string;
  onQueryChange: (query: string) => void;
  placeholder: string;
  /** The people to list, already filtered by the query with `filterMembers`. */
  members: readonly M[];
  /** Renders one row, which is `MEMBER_ROW_HEIGHT` high. */
  renderMember: (member: M) => ReactNode;
  /** Defaults to the name of the provider's workspace. */
  spaceName?: string | undefined;
  autoFocus?: boolean | undefined;
  /** Shows the invite button even before a complete e-mail address has been typed. */
  isInviteAlwaysShown?: boolean | undefined;
  /** Set while the board is being created: an invitation request is then sent later, with the board. */
  isNewBoard?: boolean | undefined;
  /** Called when a person was added to the workspace and the board by e-mail. */
  onInvited?: ((member: Person) => void) | undefined;
  onScroll?: ((event: UIEvent<HTMLDivElement>) => void) | undefined;
  /** Called for Enter when the first match is already chosen. */
  onDone?: (() => void) | undefined;
}

/**
 * A searchable list of people. Inside an `AddBoardMemberProvider`, it offers to invite an e-mail address that
 * matches nobody. The caller decides what a row shows and does.
 */
export function MemberPicker<M extends Person>({
  query,
  onQueryChange,
  placeholder,
  members,
  renderMember,
  spaceName,
  autoFocus = true,
  isInviteAlwaysShown = false,
  isNewBoard = false,
  onInvited,
  onScroll,
  onDone,
}: MemberPickerProps<M>) {
  const { space, canAddMemberToBoard, canInviteMember, canCreateInvitationRequest, ...operations } =
    useAddBoardMember();
  const { formatMessage } = useI18n();
  const announceAdded = useAnnounceAdded();
  const toasts = useMiniToastNotifications();
  const userEmail = useAuthUserDetailsSelector(['email'])?.email;
  const [isInviting, setIsInviting] = useState(false);
  const search = useRef<HTMLDivElement>(null);

  const emails = readEmails(query);
  const others = emails.filter((email) => email !== userEmail?.toLowerCase());
  const isSelf = emails.length > 0 && others.length === 0;
  const hasNoResult = normalizeMemberQuery(query) !== '' && members.length === 0;
  const mayInvite = canAddMemberToBoard && (canInviteMember || canCreateInvitationRequest);
  const isInviteShown = canAddMemberToBoard && (isInviteAlwaysShown || (hasNoResult && emails.length > 0));
  const isInviteEnabled = isInviteShown && others.length > 0 && !isInviting;

  async function invite() {
    if (!mayInvite) {
      toasts.set(briefNotification('ERROR', <FormattedMessage id="BoardTeamMemberManager.notAllowed" />));
      return;
    }
    // The invite button is disabled during the request. Moving the focus afterwards could interrupt the user, who may
    // be typing the name of a new board by then.
    search.current?.querySelector('input')?.focus({ preventScroll: true });
    setIsInviting(true);
    try {
      for (const [index, email] of others.entries()) {
        if (canInviteMember) {
          const member = await operations.addBoardMember(email);
          announceAdded(email);
          onInvited?.(member);
        } else {
          await operations.invitationRequest(email);
        }
        // After a failure, the field still holds those who have not been invited.
        onQueryChange(others.slice(index + 1).join(', '));
      }
      const message = <FormattedMessage id="BoardTeamMemberManager.userInvited" />;
      if (!canInviteMember && !isNewBoard) toasts.set(briefNotification('ACTION', message));
    } catch (error) {
      captureException(error);
    } finally {
      setIsInviting(false);
    }
  }

  const bold = (text: ReactNode) => <b data-private="lipsum">{text}</b>;
  const noResultId = mayInvite ? 'BoardTeamMemberManager.no-result' : '_.tasks.assignees.search.no-result';
  const messageId = isSelf ? 'BoardTeamMemberManager.yourself' : noResultId;
  const values = { searchQuery: query, spaceName: spaceName ?? space?.name };
  const spoken = hasNoResult ? formatMessage(messageId, { ...values, b: (text: string) => text }) : null;
  useDelayedAnnouncement(spoken);
  const hintId = isNewBoard
    ? 'BoardTeamMemberManager.inviteTooltip.boardCreation'
    : 'BoardTeamMemberManager.inviteTooltip.default';

  return (
    <SearchedList query={query} className="MemberPicker" onDone={onDone}>
      <div ref={search} className="MemberPicker__search">
        <TooltipSmallInfo
          text={<FormattedMessage id={hintId} />}
          delay={150}
          isActive={isInviteShown && mayInvite && !canInviteMember}
        >
          <SearchField
            value={query}
            onChange={onQueryChange}
            placeholder={placeholder}
            autoFocus={autoFocus}
            readOnly={isInviting}
            loading={isInviting}
            inlineActionButtonText={
              isInviteShown && <FormattedMessage id="BoardTeamMemberManager.inviteToWorkspace" />
            }
            inlineActionButtonLoading={isInviting}
            inlineActionButtonDisabled={!isInviteEnabled}
            onInlineActionButtonTextClick={() => void invite()}
          />
        </TooltipSmallInfo>
      </div>
      {members.length > 0 && (
        <FixedHeightList
          className="MemberPicker__list"
          items={members}
          rowHeight={MEMBER_ROW_HEIGHT}
          getKey={({ publicUserId }) => publicUserId}
          renderItem={renderMember}
          onScroll={onScroll}
        />
      )}
      <p className="MemberPicker__message">
        {hasNoResult && <FormattedMessage id={messageId} values={{ ...values, b: bold }} />}
      </p>
    </SearchedList>
  );
}
