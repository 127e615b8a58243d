import { createContext, useContext } from 'react';
import type { TeamsTagRecord } from '../../../../model/records/TeamsTagRecord';
import type { CardFilter } from '../../../data/cards/getSectionCards';
import type { ColumnScrollState } from '../../../widgets/columns/ColumnList';
import type { SelectCard } from '../useSelectCard';

/** What all columns of a board have in common. */
export interface KanbanSettings {
  readonly isEditable: boolean;
  readonly filter: CardFilter | undefined;
  readonly layout: 'default' | 'compact';
  readonly possibleTags: readonly TeamsTagRecord[];
  readonly selectCard: SelectCard;
  /** By section ID. A column that scrolls out of view is unmounted, and returns scrolled as it was. */
  readonly scrollStates: Map<string, () => ColumnScrollState>;
}

export const KanbanContext = createContext<KanbanSettings | null>(null);

export function useKanbanSettings(): KanbanSettings {
  const settings = useContext(KanbanContext);
  if (!settings) throw new Error('useKanbanSettings(): there is no KanbanView above this component');
  return settings;
}
