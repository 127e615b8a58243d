export const AI_FEATURES = 'AI_FEATURES';
/** Enables voice mode. */
export const VELMO_FLOW_FEATURE = 'VELMO_FLOW_FEATURE';
/** Sets the refresh interval of calendars, in minutes. */
export const WEB_CALENDAR_QUOTA = 'WEB_CALENDAR_QUOTA';
/** Selects the onboarding flow for new users. */
export const WEB_OB_AI_MAR_24 = 'WEB_OB_AI_MAR_24';

/** The A/B experiments that this client requests from the service. */
export const ABSERVICE_EXPERIMENTS = [
  VELMO_FLOW_FEATURE,
  AI_FEATURES,
  WEB_OB_AI_MAR_24,
  WEB_CALENDAR_QUOTA,
] as const;

export type ExperimentName = (typeof ABSERVICE_EXPERIMENTS)[number];
