import { useI18n } from '../../../../../i18n/useI18n';
import { FEATURE_BOARD_AUTOMATIONS_PROMPT_UI } from '../../../../../model/config/featureFlags';

/**
 * Whether to show an automation as a condition followed by a list of actions. Only English has texts that join
 * them into one sentence.
 */
export function useIsPromptForm(): boolean {
  return useI18n().locale !== 'en' || FEATURE_BOARD_AUTOMATIONS_PROMPT_UI;
}
