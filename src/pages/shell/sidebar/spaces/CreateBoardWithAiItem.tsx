/*
 * Adds a menu item that starts creating a board from AI suggestions. It is left out entirely
 * unless the experiment is on and the workspace is a work one. Within such a workspace it stays
 * visible but disabled if the user may not create boards or AI features are turned off.
 */
import { useAtomValue } from 'jotai';
import { Sparkles } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { abExperimentState } from '../../../data/experiments/abExperimentState';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { useBoardCreationSuggestions } from '../../../screens/ai/boardCreation/useBoardCreationSuggestions';

interface CreateBoardWithAiItemProps {
  space: SpaceRecord;
  /** Whether the user may not create boards. */
  disabled: boolean;
  closeMenu: () => void;
}

export function CreateBoardWithAiItem({ space, disabled, closeMenu }: CreateBoardWithAiItemProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const isExperimentEnabled = useAtomValue(abExperimentState.AI_FEATURES).enabled;
  const { start } = useBoardCreationSuggestions();
  // Has to come after the hooks above, which React requires to run in the same order on each
  // render.
  if (!isExperimentEnabled || space.spaceType !== WorkspaceTypeT.Work) return null;
  // Only this cause gets an explanation; a user who merely lacks the permission sees the item
  // disabled without a reason.
  const isAllowed = space.aiFeaturesEnabled;
  return (
    <DropdownMenu.Item
      icon={<Sparkles aria-hidden />}
      accessory="AI"
      isClickable
      disabled={disabled || !isAllowed}
      disabledReason={isAllowed ? undefined : formatMessage('_.ai.tooltip.disabledByAdmin')}
      onClick={() => {
        // The menu closes at once instead of waiting for start, which runs on by itself.
        closeMenu();
        analytics?.track('ai_board_creation_entered', { extra_str1: 'sidebar' });
        void start(space);
      }}
    >
      {formatMessage('_.boards.create')}
    </DropdownMenu.Item>
  );
}
