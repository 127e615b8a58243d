/*
 * Gives components one way to add and change My Day entries. Creating adds the signed-in user's
 * ID, stores the entry, tracks where it came from, and for entries with object info starts a fetch
 * of the extended info. The new entry is returned at once, without waiting for that fetch. Updates
 * go straight to the function of `useSyncUpdateMyDayEntries`.
 */
import { logErrorBound } from '../../../base/logError';
import { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useAuthService } from '../../auth/useAuthService';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useUpdateUserSettings } from '../settings/useUpdateUserSettings';
import type { NewMyDayEntry } from './myDayEntryUpdates';
import { useSyncCreateMyDayEntry } from './useSyncCreateMyDayEntry';
import { useSyncProviderExtended } from './useSyncProviderExtended';
import { useSyncUpdateMyDayEntries } from './useSyncUpdateMyDayEntries';

/** Where an entry was added, for usage events. */
export type MyDayEntrySource =
  | 'my_day_quick_add'
  | 'suggestion'
  | 'suggestion_shortcut'
  | 'task_view'
  | 'card_view'
  | 'multiselection'
  | 'notification_center'
  | 'ob';

/**
 * `source` and the two suggestion fields serve the usage event only; the other fields go into the
 * entry.
 */
export interface MyDayEntryRequest extends Omit<NewMyDayEntry, 'userId'> {
  readonly source: MyDayEntrySource;
  /** The suggestion's index in the list that it was taken from. */
  readonly suggestionPosition?: number | undefined;
  /** Whether that list was a search result. */
  readonly areSuggestionsFiltered?: boolean | undefined;
}

/**
 * These names are sent in usage events. Any type other than a task or a card of Velmo counts as
 * external.
 */
export function getObjectTypeName(type: MyDayReferencedObjectType) {
  if (type === MyDayReferencedObjectType.VELMO_TASK) return 'velmo_task';
  return type === MyDayReferencedObjectType.VELMO_CARD ? 'velmo_card' : 'external_card';
}

/** Returns stable functions that create and change My Day entries. */
export function useMyDayEntryActions() {
  const auth = useAuthService();
  const analytics = useAnalytics();
  const create = useSyncCreateMyDayEntry();
  const updateUserSettings = useUpdateUserSettings();
  const { fetchAndUpdateExtendedObjectInfo } = useSyncProviderExtended();

  const createMyDayEntry = useStableCallback((request: MyDayEntryRequest): MyDayEntryRecord => {
    const { source, suggestionPosition, areSuggestionsFiltered, ...values } = request;
    const user = auth.getUserDetails();
    // Throws before anything is stored or tracked, since an entry can't be created without its
    // user's ID.
    if (!user) throw new Error('useSyncMyDayEntries: userDetails cannot be null');
    const entry = create({ ...values, userId: user.id });
    // The optional fields are compared with undefined, not tested for truth, so index 0 and an
    // unfiltered list are still sent, both as 0. They are left out if the entry didn't come from a
    // suggestion list.
    analytics?.track('my_day_entry_created', {
      extra_str1: entry.referencedObjectId,
      extra_str2: source,
      extra_str3: getObjectTypeName(entry.referencedObjectType),
      ...(suggestionPosition !== undefined && { extra_double1: suggestionPosition }),
      ...(areSuggestionsFiltered !== undefined && { extra_double2: Number(areSuggestionsFiltered) }),
    });
    if (values.objectInfo) {
      // The entry works with the suggestion's copy, and its pane fetches the item again.
      fetchAndUpdateExtendedObjectInfo(entry.id, values.objectInfo).catch(
        logErrorBound('createMyDayEntry()', 'debug'),
      );
    }
    // Runs after each creation, not just the first, and sets the same value again.
    updateUserSettings('addedFirstMyDayEntry', true);
    return entry;
  });

  return { createMyDayEntry, updateMyDayEntries: useSyncUpdateMyDayEntries() };
}
