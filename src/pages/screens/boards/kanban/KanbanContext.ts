/*
 * Hands the settings that are the same for a whole board down to its columns and cards through a
 * React context, without passing them as props.
 */
import { createContext, useContext } from 'react';
import type { TeamsTagRecord } from '../../../../model/records/TeamsTagRecord';
import type { CardFilter } from '../../../data/cards/getSectionCards';
import type { SelectCard } from '../useSelectCard';

/** What all columns of a board have in common. */
export interface KanbanSettings {
  readonly isEditable: boolean;
  readonly filter: CardFilter | undefined;
  readonly layout: 'default' | 'compact';
  readonly possibleTags: readonly TeamsTagRecord[];
  readonly selectCard: SelectCard;
}

export const KanbanContext = createContext<KanbanSettings | null>(null);

export function useKanbanSettings(): KanbanSettings {
  const settings = useContext(KanbanContext);
  // The context is null without a provider, so a misplaced component fails here with a clear
  // message.
  if (!settings) throw new Error('useKanbanSettings(): there is no KanbanView above this component');
  return settings;
}
