/*
 * Offers AI suggestions for one list, and renders nothing unless the experiment is enabled. A
 * click closes the menu, asks for consent, loads the dialog's code and then opens it, in that
 * order.
 */
import { useAtomValue } from 'jotai';
import { Sparkles } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { abExperimentState } from '../../../data/experiments/abExperimentState';
import { LazyModule } from '../../../kit/hooks/LazyModule';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { openModal } from '../../../kit/modals/openModal';
import { usePersonalAiConsent } from '../../../widgets/ai/useAiConsent';

/**
 * Lives outside the component, so it outlasts the menu, which unmounts its items when it closes.
 */
const dialogModule = new LazyModule(() => import('./SuggestTasksModal'));

interface SuggestTasksMenuItemProps {
  categoryId: string;
  closeMenu: () => void;
}

/** Opens the suggested tasks of a list. */
export function SuggestTasksMenuItem({ categoryId, closeMenu }: SuggestTasksMenuItemProps) {
  const isExperimentEnabled = useAtomValue(abExperimentState.AI_FEATURES).enabled;
  const askForConsent = usePersonalAiConsent();
  // Must stay below the hooks, because React needs the same hooks to run on every render.
  if (!isExperimentEnabled) return null;
  const suggest = async () => {
    closeMenu();
    // Without consent nothing is loaded or opened. From here on the menu is closed, so the code
    // relies only on captured values and not on this component's state.
    if (!(await askForConsent())) return;
    const { SuggestTasksModal } = await dialogModule.loadDialog();
    void openModal(SuggestTasksModal, { categoryId });
  };
  return (
    <DropdownMenuItem
      itemClassName="TasksToolBarSettings__Item"
      icon={<Sparkles aria-hidden />}
      onClick={() => void suggest()}
    >
      <FormattedMessage id="_.buttons.suggest" />
    </DropdownMenuItem>
  );
}
