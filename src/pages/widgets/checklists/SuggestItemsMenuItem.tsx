/*
 * Renders the menu item that requests suggestions for a checklist. The setting that permits them
 * belongs to the space, which is reached from the section through its board. The item is missing
 * while the experiment is off or the space is not found, and is shown but disabled when the space
 * does not allow the feature.
 */
import { useAtomValue } from 'jotai';
import { Sparkles } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import type { CardChecklistRecord } from '../../../model/records/CardChecklistRecord';
import { abExperimentState } from '../../data/experiments/abExperimentState';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { useChecklistSuggestions } from '../ai/useChecklistSuggestions';

interface SuggestItemsMenuItemProps {
  checklist: Pick<CardChecklistRecord, 'id' | 'cardId'>;
  sectionId: string | null;
  closeMenu: () => void;
}

/** Opens the suggested items of a checklist, unless the workspace's admin has turned them off. */
export function SuggestItemsMenuItem({ checklist, sectionId, closeMenu }: SuggestItemsMenuItemProps) {
  const { formatMessage } = useI18n();
  const isExperimentEnabled = useAtomValue(abExperimentState.AI_FEATURES).enabled;
  // Each lookup gets null if the one before it found nothing. Hooks must run on every render, so
  // the early return has to come after them.
  const section = useSyncQueryModelById('section', sectionId);
  const board = useSyncQueryModelById('board', section?.boardId ?? null);
  const space = useSyncQueryModelById('space', board?.spaceId ?? null);
  const { activeChecklistId, triggerSuggest } = useChecklistSuggestions({ cardId: checklist.cardId });
  if (!isExperimentEnabled || !space) return null;
  // Only this case gives a reason for the disabled item. While this checklist is the active one,
  // the item is disabled without a reason.
  const isAllowed = space.aiFeaturesEnabled;
  return (
    <DropdownMenu.Item
      icon={<Sparkles aria-hidden />}
      isClickable
      disabled={!isAllowed || activeChecklistId === checklist.id}
      disabledReason={isAllowed ? undefined : formatMessage('_.ai.tooltip.disabledByAdmin')}
      onClick={() => {
        closeMenu();
        void triggerSuggest(checklist.id, space.id);
      }}
    >
      {formatMessage('_.buttons.suggest')}
    </DropdownMenu.Item>
  );
}
