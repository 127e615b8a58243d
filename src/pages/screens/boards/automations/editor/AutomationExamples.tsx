/*
 * Lists the automation presets as buttons and hands the chosen one to the parent. It keeps no
 * state, so what a choice does to the draft is up to the parent.
 */
import { CirclePlus, Sparkles } from 'lucide-react';
import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../../../i18n/FormattedMessage';
import { AUTOMATION_PRESETS, type AutomationPreset } from '../../../../data/automations/automationPresets';
import { BareButton } from '../../../../kit/buttons/BareButton';
import { ShadowScrollView } from '../ShadowScrollView';
import './AutomationExamples.css';

interface AutomationExamplesProps {
  /**
   * Set while the editor saves or waits for the list, so that an example can't replace the draft
   * in the meantime.
   */
  disabled: boolean;
  onChoose: (preset: AutomationPreset) => void;
  /** Rendered at the end of the header. */
  children?: ReactNode;
}

/** The pane beside the editor with automations to start from. */
export function AutomationExamples({ disabled, onChoose, children }: AutomationExamplesProps) {
  // The message id of a preset is also its key, so no two presets may share a text.
  return (
    <aside className="AutomationExamples">
      <header>
        <Sparkles aria-hidden />
        <h3>
          <FormattedMessage id="_.examples" />
        </h3>
        {children}
      </header>
      <ShadowScrollView>
        {AUTOMATION_PRESETS.map((preset) => (
          <BareButton
            key={preset.text}
            disabled={disabled}
            className="AutomationExamples__item"
            onClick={() => onChoose(preset)}
          >
            <CirclePlus aria-hidden />
            <span>
              <FormattedMessage id={preset.text} />
            </span>
          </BareButton>
        ))}
      </ShadowScrollView>
    </aside>
  );
}
