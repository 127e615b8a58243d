/** Offered before the users when somebody is mentioned in a card's chat. */
export const USER_GROUP_MENTIONS = ['everyone', 'assignees'] as const;
