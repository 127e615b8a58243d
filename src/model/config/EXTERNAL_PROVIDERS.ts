/** The third-party task services, in display order. */
export const EXTERNAL_PROVIDERS = ['trello', 'asana', 'clickup', 'monday', 'todoist', 'jira'] as const;

export type ExternalProvider = (typeof EXTERNAL_PROVIDERS)[number];

/** The providers from which a workspace can import. */
export const IMPORTABLE_EXTERNAL_PROVIDERS = EXTERNAL_PROVIDERS.filter((provider) => provider !== 'jira');

/** The first entry in an external item's owners if the item belongs to the signed-in user. */
export const EXTERNAL_OBJECT_INFO_OWNER_CURRENT_USER_KEY = 'external__current_user';
