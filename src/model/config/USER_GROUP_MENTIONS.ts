/** The groups that are suggested before individual users for a mention in a card's chat. */
export const USER_GROUP_MENTIONS = ['everyone', 'assignees'] as const;
