/*
 * Shows switches for a workspace's AI features and for checkboxes on cards, each one sent to the
 * service as soon as it is changed. The outer component decides which switches exist and who may
 * use them, and translates between on/off and the stored setting. The inner one runs the request,
 * shows the accepted value until the store catches up, and reports a failure in a toast.
 */
import { useAtomValue } from 'jotai';
import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { abExperimentState } from '../../../data/experiments/abExperimentState';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { hasCardCheckboxes } from '../../../data/workspaces/hasCardCheckboxes';
import { useTeamWorkspacePermissions } from '../../../data/workspaces/useTeamWorkspacePermissions';
import {
  useSyncSetCheckboxVisibility,
  useSyncToggleAiFeatures,
} from '../../../data/workspaces/workspacePreferences';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { Switch } from '../../../kit/toggles/Switch';
import './WorkspaceManagementPreferences.css';

export function WorkspaceManagementPreferences({ space }: { space: SpaceRecord }) {
  // Missing permissions disable a switch but don't hide it, so the user can still see the setting.
  // Each switch depends on a different permission.
  const { canToggleAiFeatures, canInviteMember } = useTeamWorkspacePermissions(space);
  const toggleAiFeatures = useSyncToggleAiFeatures();
  const setCheckboxVisibility = useSyncSetCheckboxVisibility();
  const hasAiFeatures = useAtomValue(abExperimentState.AI_FEATURES).enabled;
  const hasCheckboxes = hasCardCheckboxes(space);
  // Without this the heading would stand above an empty section.
  if (!hasAiFeatures && !hasCheckboxes) return null;
  return (
    <div className="WorkspaceManagementPreferences">
      <h3>
        <FormattedMessage id="SettingsMenuSettingsTab.title.preferences" />
      </h3>
      {hasAiFeatures && (
        <PreferenceSwitch
          labelId="WorkspaceManagementAiFeatures.allowLabel"
          errorId="WorkspaceManagementAiFeatures.toggleError"
          stored={space.aiFeaturesEnabled}
          disabled={!canToggleAiFeatures}
          onChange={(isOn) => toggleAiFeatures(space.id, isOn)}
        />
      )}
      {hasCheckboxes && (
        <PreferenceSwitch
          labelId="WorkspaceManagementCheckboxSetting.allowLabel"
          errorId="WorkspaceManagementCheckboxSetting.toggleError"
          stored={space.showCheckboxForCards === ShowCardCheckboxMode.Everywhere}
          disabled={!canInviteMember}
          onChange={(isOn) =>
            setCheckboxVisibility(
              space.id,
              isOn ? ShowCardCheckboxMode.Everywhere : ShowCardCheckboxMode.Inside,
            )
          }
        />
      )}
    </div>
  );
}

interface PreferenceSwitchProps {
  labelId: MessageId;
  errorId: MessageId;
  stored: boolean;
  disabled: boolean;
  /**
   * Must reject when the service refuses the change, because a fulfilled promise makes the switch
   * show the new value.
   */
  onChange: (isOn: boolean) => Promise<void>;
}

/**
 * Until the request succeeds the switch keeps its old position, so a failure has nothing to undo.
 */
function PreferenceSwitch({ labelId, errorId, stored, disabled, onChange }: PreferenceSwitchProps) {
  const label = useI18n().formatMessage(labelId);
  const toasts = useMiniToastNotifications();
  const [isBusy, setIsBusy] = useState(false);
  // A value that the service has accepted is shown until a sync brings it into the store.
  const [accepted, setAccepted] = useState<boolean | null>(null);
  // Setting state while rendering makes React render again at once, and the condition is then
  // false because null never equals a boolean. For example, if stored is false and the user
  // switches on, accepted becomes true and is shown. When stored turns true as well, accepted is
  // dropped, so a later change to false by somebody else is visible and not masked.
  if (accepted === stored) setAccepted(null);

  const change = async (isOn: boolean) => {
    // Disabling the switch instead would take the focus away from it.
    if (isBusy) return;
    setIsBusy(true);
    try {
      await onChange(isOn);
      // If the store already has the new value by now, the check during the next render clears
      // this again.
      setAccepted(isOn);
    } catch (error) {
      toasts.set(briefNotification('ERROR', <RequestErrorMessage error={error} fallback={errorId} />));
    } finally {
      // Runs after success and failure alike, as the switch would otherwise ignore further
      // changes.
      setIsBusy(false);
    }
  };
  return (
    <label className="WorkspaceManagementPreferences__row" aria-busy={isBusy}>
      {label}
      <Switch label={label} checked={accepted ?? stored} disabled={disabled} onChange={change} />
    </label>
  );
}
