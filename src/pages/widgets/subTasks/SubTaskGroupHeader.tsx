/*
 * Draws the label above a task's sub-tasks, with the progress and a button for suggestions beside
 * the title. The button depends on an experiment and on the list being enabled, and a click hands
 * over to `useSubtasksSuggestions`.
 */
import { Sparkles } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import { IconButton } from '../../kit/buttons/IconButton';
import { SectionLabel } from '../../kit/layout/SectionLabel';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { useSubtasksSuggestions } from '../ai/useSubtasksSuggestions';
import { ItemsProgress } from './ItemsProgress';

interface SubTaskGroupHeaderProps {
  taskId: string;
  checkedCount: number;
  /**
   * At zero the progress is left out.
   */
  count: number;
  disabled: boolean;
}

/**
 * `progress` collects the remaining props, `checkedCount` and `count`, and is spread into
 * `ItemsProgress`. A prop added here but not destructured would end up there too.
 */
export function SubTaskGroupHeader({ taskId, disabled, ...progress }: SubTaskGroupHeaderProps) {
  const { formatMessage } = useI18n();
  const title = formatMessage('_.tasks.subtasks');
  const suggestText = formatMessage('_.buttons.suggest');
  // `active` marks the button as expanded and also disables it, so it can't trigger a second
  // suggestion in the meantime.
  const { isExperimentEnabled, active, triggerSuggest } = useSubtasksSuggestions({ taskId });
  return (
    <SectionLabel
      accessory={
        <>
          {isExperimentEnabled && !disabled && (
            <TooltipSmallInfo text={suggestText}>
              <IconButton
                size="small"
                aria-label={suggestText}
                aria-expanded={active}
                disabled={active}
                onClick={() => void triggerSuggest()}
              >
                <Sparkles aria-hidden />
              </IconButton>
            </TooltipSmallInfo>
          )}
          {progress.count > 0 && <ItemsProgress {...progress} label={title} />}
        </>
      }
    >
      {title}
    </SectionLabel>
  );
}
