/** The outside task services, in the order in which they are shown. */
export const EXTERNAL_PROVIDERS = ['trello', 'asana', 'clickup', 'monday', 'todoist', 'jira'] as const;

export type ExternalProvider = (typeof EXTERNAL_PROVIDERS)[number];

/** Those from which a workspace can import. */
export const IMPORTABLE_EXTERNAL_PROVIDERS = EXTERNAL_PROVIDERS.filter((provider) => provider !== 'jira');

/** First in the owners of an outside item that belongs to the signed-in user. */
export const EXTERNAL_OBJECT_INFO_OWNER_CURRENT_USER_KEY = 'external__current_user';
