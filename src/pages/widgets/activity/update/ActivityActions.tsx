/*
 * Turns the actions of an update into controls and carries out what the user picks. A card action
 * becomes a My Day toggle or a comment field once the card's board is found in the store, and an
 * invite action becomes a button that calls `decide`. The invite buttons share one `running`
 * state, so while one decision is pending the other can't be started. Uses are reported through
 * `onInteract`, and a decided invite goes back to the parent as a changed update through
 * `onUpdate`.
 */
import { useAtomValue } from 'jotai';
import { Sunrise, Sunset } from 'lucide-react';
import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { MyDayReferencedObjectType } from '../../../../model/enums/MyDayReferencedObjectType';
import { type ActivityUpdate, getActionCardId } from '../../../data/activity/ActivityUpdate';
import { useMarkCardAsRead } from '../../../data/activity/useMarkCardAsRead';
import { boardSelectors } from '../../../data/boards/boardSelectors';
import { useMyDayToggle } from '../../../data/myDay/useMyDayToggle';
import { useSyncNotificationCenter } from '../../../data/notifications/useSyncNotificationCenter';
import { isHttpError } from '../../../data/rest/createHttpError';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { IconButton } from '../../../kit/buttons/IconButton';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { CommentInput } from '../comment/CommentInput';
import './ActivityActions.css';

/**
 * Both values are also action types, so a button can hand its `type` to `decide` and compare it
 * with `running`.
 */
type InviteDecision = 'accept_invite_request' | 'deny_invite_request';

interface ActivityActionsProps {
  update: ActivityUpdate;
  onInteract: (actionType: string) => void;
  /**
   * Gets the update that the accept or deny call resolves to, or a copy without actions after a
   * 404.
   */
  onUpdate: ((update: ActivityUpdate) => void) | undefined;
  /**
   * Called here only when an approval fails with something other than a 404.
   */
  onClose: (() => void) | undefined;
}

/** The buttons that come with an update. Actions of an unknown type are left out. */
export function ActivityActions(props: ActivityActionsProps) {
  const { update, onInteract } = props;
  const { running, decide } = useInviteDecision(props);
  return (
    <div className="ActivityActions">
      {update.actions?.map((action) => {
        const { type } = action;
        // The type is also the React key, so an update should carry at most one action of each
        // type.
        if (type === 'myday' || type === 'comment') {
          // Without a card ID in the action, the falsy value is returned and nothing is shown for
          // it.
          const cardId = getActionCardId(action);
          return (
            cardId && <CardAction key={type} type={type} cardId={cardId} onUsed={() => onInteract(type)} />
          );
        }
        // Past this check the type is narrowed to an `InviteDecision`, which `decide` requires.
        if (type !== 'accept_invite_request' && type !== 'deny_invite_request') return null;
        const isApproval = type === 'accept_invite_request';
        // While 'accept_invite_request' is running, its own button shows the spinner and isn't
        // disabled, and the deny button is disabled without a spinner. With `running` at null,
        // neither applies.
        return (
          <ButtonRounded
            key={type}
            theme={isApproval ? 'premium' : 'secondary'}
            size="small"
            spinnerSize="small"
            isLoading={running === type}
            disabled={running !== null && running !== type}
            onClick={() => void decide(type)}
            onClickOptions={{ stopPropagation: true }}
          >
            <FormattedMessage id={isApproval ? '_.inviteRequest.approve' : '_.inviteRequest.deny'} />
          </ButtonRounded>
        );
      })}
    </div>
  );
}

interface CardActionProps {
  type: 'myday' | 'comment';
  cardId: string;
  onUsed: () => void;
}

/** Renders nothing if the card is not in the store, for example because it has been archived. */
function CardAction({ type, cardId, onUsed }: CardActionProps) {
  const boardId = useAtomValue(boardSelectors.idByCardId(cardId));
  // Called before the early return although only the comment branch uses it, because hooks must
  // run in the same order on every render.
  const markCardAsRead = useMarkCardAsRead();
  if (!boardId) return null;
  // A component of its own, so the My Day hooks run only for this type of action.
  if (type === 'myday') return <MyDayButton cardId={cardId} onUsed={onUsed} />;
  const handleSent = () => {
    onUsed();
    // Whoever answers a comment has read it.
    markCardAsRead(cardId);
  };
  return <CommentInput cardId={cardId} boardId={boardId} onSent={handleSent} />;
}

function MyDayButton({ cardId, onUsed }: Omit<CardActionProps, 'type'>) {
  // The hook takes a list of IDs, hence the list of one card.
  const { isInMyDay, toggle } = useMyDayToggle(
    [cardId],
    MyDayReferencedObjectType.VELMO_CARD,
    'notification_center',
  );
  const text = useI18n().formatMessage(
    isInMyDay ? '_.buttons.remove-from-my-day' : '_.buttons.add-to-my-day',
  );
  // The parent hears the same 'myday' whether the card was added or removed.
  const handleClick = () => {
    ignoreDoubleClick();
    toggle();
    onUsed();
  };
  return (
    <TooltipSmallInfo text={text}>
      <IconButton
        size="small"
        aria-label={text}
        isOn={isInMyDay}
        onClick={handleClick}
        onClickOptions={{ stopPropagation: true }}
      >
        {isInMyDay ? <Sunset aria-hidden /> : <Sunrise aria-hidden />}
      </IconButton>
    </TooltipSmallInfo>
  );
}

/**
 * Holds the state of a pending decision and turns its outcome into a changed update, a toast or
 * both. An unexpected error leaves the update as it is, so its buttons stay and the user can try
 * again.
 */
function useInviteDecision({ update, onInteract, onUpdate, onClose }: ActivityActionsProps) {
  const { acceptWorkspaceInvite, denyWorkspaceInvite } = useSyncNotificationCenter();
  const toasts = useMiniToastNotifications();
  // Null while no request is pending.
  const [running, setRunning] = useState<InviteDecision | null>(null);

  const decide = async (decision: InviteDecision) => {
    const isApproval = decision === 'accept_invite_request';
    // Set before the await, so that the other button is disabled for as long as the request takes.
    setRunning(decision);
    // Reported before the outcome is known, so failed requests count as interactions too.
    onInteract(decision);
    try {
      const changed = await (isApproval ? acceptWorkspaceInvite : denyWorkspaceInvite)(update.id);
      onUpdate?.(changed);
      // A denial shows no toast. The `finally` block still runs after this return.
      if (!isApproval) return;
      toasts.set(briefNotification('ACTION', <FormattedMessage id="ActivityUpdate.inviteApproved" />));
    } catch (error) {
      // A 404 is treated as a request that is already settled. The copy with `actions: []` takes
      // both buttons away once the parent renders it, since there is nothing left to decide.
      if (isHttpError(error) && error.status === 404) {
        onUpdate?.({ ...update, actions: [] });
        toasts.set(briefErrorNotification(<FormattedMessage id="ActivityUpdate.inviteSettled" />));
        return;
      }
      // A failed denial leaves the popover open.
      if (isApproval) onClose?.();
      toasts.set(
        briefErrorNotification(<RequestErrorMessage error={error} fallback="_.auth.errors.unknown" />),
      );
    } finally {
      // Reached on success, on failure and after the early returns, so the buttons can't stay
      // blocked.
      setRunning(null);
    }
  };
  return { running, decide };
}
