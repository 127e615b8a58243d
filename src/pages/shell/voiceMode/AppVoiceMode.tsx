import { useAtomValue } from 'jotai';
import { logErrorBound } from '../../../base/logError';
import { abExperimentState } from '../../data/experiments/abExperimentState';
import { useVoiceEnabled } from '../../data/settings/userSettingsKeys';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useStartObjects } from '../start/StartObjectsContext';

const voiceModule = new LazyModule(() => import('../../screens/ai/voice/VoiceModeFloatingButton'));

/** Shows the button of the voice mode, if the user takes part in its experiment and hasn't turned it off. */
export function AppVoiceMode() {
  const { ipc, platform } = useStartObjects();
  const isInExperiment = useAtomValue(abExperimentState.VELMO_FLOW_FEATURE).enabled;
  const [isTurnedOn] = useVoiceEnabled();
  const isShown = !!isInExperiment && isTurnedOn;
  const voice = useLazyModule(voiceModule, isShown);
  if (!isShown || !voice) return null;
  const openSettings = () =>
    void ipc.openSystemMicrophoneSettings().catch(logErrorBound('AppVoiceMode: microphone settings'));
  // The bridge calls Linux "win32", because most things behave alike there. It has no microphone settings to open.
  const system = navigator.platform.startsWith('Linux') ? 'linux' : platform;
  return <voice.VoiceModeFloatingButton platform={system} openSettings={openSettings} />;
}
