/** The simulated third-party task services. The keys are also their paths under `/outside`. */
export const PROVIDER_NAMES = {
  trello: 'Trello',
  asana: 'Asana',
  clickup: 'ClickUp',
  monday: 'monday.com',
  todoist: 'Todoist',
  jira: 'Jira',
} as const;

export type Provider = keyof typeof PROVIDER_NAMES;

export const PROVIDERS = Object.keys(PROVIDER_NAMES) as Provider[];
