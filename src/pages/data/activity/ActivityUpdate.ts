import type { ActivityUpdateStatus } from '../../../model/enums/ActivityUpdateStatus';

/** One segment of an activity's text. A line break is a segment whose text is "\n". */
export interface ActivityItem {
  readonly type:
    | 'text'
    | 'user'
    | 'userGroup'
    | 'card'
    | 'board'
    | 'section'
    | 'tag'
    | 'cardChecklist'
    | 'checklistItem'
    | 'cardAttachment';
  readonly id?: string | null;
  readonly text: string;
}

export interface ActivityAction {
  readonly type: 'myday' | 'comment' | 'accept_invite_request' | 'deny_invite_request';
  readonly payload?: Readonly<Record<string, unknown>>;
}

/** An action or comment by a user, as shown in activity feeds and notifications. */
export interface ActivityUpdate {
  readonly id: string;
  readonly creationDate: number;
  readonly creator: {
    readonly publicUserId: string;
    readonly name: string | null;
    readonly profilePicture: string | null;
  };
  readonly text: readonly ActivityItem[];
  readonly quoteText?: readonly ActivityItem[];
  readonly isChat: boolean;
  readonly status: ActivityUpdateStatus;
  readonly actions?: readonly ActivityAction[];
}

/** Returns the card that a "myday" or "comment" action refers to. */
export function getActionCardId(action: ActivityAction | undefined): string | null {
  const cardId = action?.payload?.card;
  return typeof cardId === 'string' ? cardId : null;
}
