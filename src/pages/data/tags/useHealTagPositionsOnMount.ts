import { useEffect } from 'react';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useSyncUpdateTags } from './useSyncUpdateTags';

/** Gives new positions to tags whose position is missing or taken. The service refuses that from a viewer. */
export function useHealTagPositionsOnMount(sortedTags: readonly TeamsTagRecord[], canEdit: boolean): void {
  const updateTags = useSyncUpdateTags();
  const heal = useStableCallback(() => {
    if (!canEdit) return;
    const tags = sortedTags.map(({ id, position }) => ({ id, position: position ?? '' }));
    const { updated } = Positioning2.healPositionsArray(tags, ({ id }, position) => ({ id, position }));
    updateTags(updated.map(({ id, position }) => ({ id, key: 'position', value: position })));
  });
  useEffect(heal, [heal]);
}
