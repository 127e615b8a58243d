import { atom, useAtomValue } from 'jotai';
import { useEffect, useState } from 'react';
import { parseJson } from '../../../base/parseJson';
import { NEW_ITEM_DRAFTS_USS_KEY } from '../../../model/config/storageKeys';
import type { UserSessionValues } from '../../auth/UserSessionStorageContext';
import { DEFER_COMMIT_DEBOUNCE, DEFER_COMMIT_MAX_WAIT } from '../../kit/fields/useDeferUpdate';
import { usePendingWrite } from '../../kit/hooks/usePendingWrite';
import { useUnmount } from '../../kit/hooks/useUnmount';
import { useUserSessionStorage } from './useUserSessionStorageValue';

/** Milliseconds after which a submitted text is forgotten, so that the new item is painted first. */
const FORGET_DELAY = 100;

/**
 * The places whose fields have been open since the page loaded. Their texts haven't been lost, and a field that opens
 * while another one at the same place closes, as in another view of the board, must not take over a submitted text.
 */
const openedPlacesAtom = atom(() => new Set<string>());

/** Returns the texts by the place of their fields. */
function readDrafts(storage: UserSessionValues): Readonly<Record<string, string>> {
  const text = storage.getString(NEW_ITEM_DRAFTS_USS_KEY);
  return ((text && parseJson(text)) || {}) as Record<string, string>;
}

/** Returns what the user was typing into the field for new items at `place` when Velmo crashed, or an empty text. */
export function useLostItemDraft(place: string | undefined): string {
  const { userSessionStorage: storage } = useUserSessionStorage();
  const openedPlaces = useAtomValue(openedPlacesAtom);
  const [draft] = useState(() => (place && !openedPlaces.has(place) && readDrafts(storage)[place]) || '');
  return draft;
}

/**
 * Returns a function to call with each new text of a field for new items. It keeps the text on this computer in case Velmo
 * crashes. When the field closes, its text has been submitted or discarded, so call this hook after `useSubmitOnLeave`.
 */
export function useKeepItemDraft(place: string | undefined): (text: string) => void {
  const { userSessionStorage: storage } = useUserSessionStorage();
  const openedPlaces = useAtomValue(openedPlacesAtom);
  useEffect(() => void (place && openedPlaces.add(place)), [openedPlaces, place]);
  const pending = usePendingWrite();
  const write = (text: string) => {
    if (!place) return;
    const { [place]: last = '', ...others } = readDrafts(storage);
    if (text === last) return;
    storage.setString(NEW_ITEM_DRAFTS_USS_KEY, JSON.stringify(text ? { ...others, [place]: text } : others));
  };
  // After `pending` has written the last text.
  useUnmount(() => write(''));
  return (text) =>
    pending.schedule(() => write(text), text ? DEFER_COMMIT_DEBOUNCE : FORGET_DELAY, DEFER_COMMIT_MAX_WAIT);
}
