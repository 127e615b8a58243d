import type { BoardRecord } from '../../../../model/records/BoardRecord';

export const NOTIFICATION_INTERVALS = ['immediate', 'daily', 'weekly'] as const;
export type NotificationInterval = (typeof NOTIFICATION_INTERVALS)[number];

const SWITCHED_TYPES = ['card_archived', 'card_checked', 'card_created', 'card_due'] as const;
export type SwitchedUpdateType = (typeof SWITCHED_TYPES)[number];

/** The subscription as the service stores it. A kind of change is on if it has a key. */
type NotificationConfig = {
  readonly notificationInterval?: NotificationInterval;
  readonly updateTypeConfig?: {
    readonly card_moved_sections?: { readonly sectionIds?: readonly string[] };
    readonly card_tag_added?: { readonly tagIds?: readonly string[] };
  } & { readonly [Type in SwitchedUpdateType]?: object };
};

export interface NotificationSettings extends Readonly<Record<SwitchedUpdateType, boolean>> {
  readonly interval: NotificationInterval;
  readonly sectionIds: readonly string[];
  readonly tagIds: readonly string[];
}

export function getNotificationSettings({ activityNotificationConfig }: BoardRecord): NotificationSettings {
  const config = activityNotificationConfig as NotificationConfig | null;
  const types = config?.updateTypeConfig ?? {};
  return {
    interval: config?.notificationInterval ?? 'immediate',
    sectionIds: types.card_moved_sections?.sectionIds ?? [],
    tagIds: types.card_tag_added?.tagIds ?? [],
    card_archived: 'card_archived' in types,
    card_checked: 'card_checked' in types,
    card_created: 'card_created' in types,
    card_due: 'card_due' in types,
  };
}

/** Applies a change. Overdue cards are reported only by email, so the latest choice resolves that conflict. */
export function changeNotificationSettings(
  settings: NotificationSettings,
  change: Partial<NotificationSettings>,
): NotificationSettings {
  const changed = { ...settings, ...change };
  if (change.card_due && settings.interval === 'immediate') return { ...changed, interval: 'daily' };
  return change.interval === 'immediate' ? { ...changed, card_due: false } : changed;
}

/** Returns null if no kind of change is selected. */
export function toNotificationConfig(settings: NotificationSettings): NotificationConfig | null {
  const { interval, sectionIds, tagIds } = settings;
  const updateTypeConfig = {
    ...Object.fromEntries(SWITCHED_TYPES.filter((type) => settings[type]).map((type) => [type, {}])),
    ...(sectionIds.length > 0 && { card_moved_sections: { sectionIds } }),
    ...(tagIds.length > 0 && { card_tag_added: { tagIds } }),
  };
  return Object.keys(updateTypeConfig).length > 0
    ? { notificationInterval: interval, updateTypeConfig }
    : null;
}
