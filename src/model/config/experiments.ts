export const AI_FEATURES = 'AI_FEATURES';
/** Gates the voice mode. */
export const VELMO_FLOW_FEATURE = 'VELMO_FLOW_FEATURE';
/** How often calendars are fetched again, in minutes. */
export const WEB_CALENDAR_QUOTA = 'WEB_CALENDAR_QUOTA';
/** Which onboarding a new user sees. */
export const WEB_OB_AI_MAR_24 = 'WEB_OB_AI_MAR_24';

/** The A/B experiments that this client asks for. */
export const ABSERVICE_EXPERIMENTS = [
  VELMO_FLOW_FEATURE,
  AI_FEATURES,
  WEB_OB_AI_MAR_24,
  WEB_CALENDAR_QUOTA,
] as const;

export type ExperimentName = (typeof ABSERVICE_EXPERIMENTS)[number];
