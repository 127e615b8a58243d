/*
 * Renders the settings row that leads to the voice settings tab, as long as an experiment flag is
 * enabled.
 */
import { useAtomValue } from 'jotai';
import { AudioLines } from 'lucide-react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { abExperimentState } from '../../data/experiments/abExperimentState';
import { CardMenuSectionNavItem } from '../../kit/menus/cardMenu/CardMenuSectionNavItem';
import { useSettingsMenu } from './SettingsMenuContext';

/** Shown only to users who have voice mode. */
export function SettingsMenuVoiceRow() {
  const { pushTab } = useSettingsMenu();
  // The atom is read on every render, so the row appears or goes when the flag changes. No hook
  // may follow this early return.
  if (!useAtomValue(abExperimentState.VELMO_FLOW_FEATURE).enabled) return null;
  return (
    <CardMenuSectionNavItem icon={<AudioLines aria-hidden />} onClick={() => pushTab('VOICE_SETTINGS')}>
      <FormattedMessage id="_.ai-voice-mode.title" />
    </CardMenuSectionNavItem>
  );
}
