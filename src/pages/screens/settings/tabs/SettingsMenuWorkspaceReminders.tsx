/*
 * Lists the user's workspaces, each with a switch and, while that is on, two choices: one for
 * cards with a date and one for cards with a date and time. The settings come from
 * `useCardReminderSettings` and the names from the map of active spaces, joined by space id. The
 * rows keep no state: an edit builds a complete new setting and passes it to `change`. Without
 * rows, the component shows a failure, an empty message or a spinner.
 */
import { useAtomValue } from 'jotai';
import { Users } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { USER_REMINDERS_BY_CONSTRAINT } from '../../../../model/config/USER_REMINDERS_CONFIG';
import { UserReminderPreset } from '../../../../model/enums/UserReminderPreset';
import type { CardReminderSetting } from '../../../data/reminders/cardReminderRequests';
import { useCardReminderSettings } from '../../../data/reminders/useCardReminderSettings';
import { LoadFailure } from '../../../data/rest/LoadFailure';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionTitle } from '../../../kit/menus/cardMenu/CardMenuSectionTitle';
import { Delayed } from '../../../kit/placeholders/Delayed';
import { ListMessage } from '../../../kit/placeholders/ListMessage';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { Switch } from '../../../kit/toggles/Switch';
import { SettingsMenuChoice } from '../SettingsMenuChoice';
import './SettingsMenuWorkspaceReminders.css';

/**
 * Written when a workspace is switched on, so both groups start with a selected preset.
 */
const DEFAULTS = {
  reminderForDate: { type: 'preset', value: UserReminderPreset.SameDayInMorning },
  reminderForDatetime: { type: 'preset', value: UserReminderPreset.OneHourBefore },
} as const;

/**
 * Each `key` is also the name of a field in `reminderSettings`, which lets one piece of code read
 * and write both groups. The presets differ, since a card without a time can't be reminded
 * relative to an hour.
 */
const GROUPS = [
  {
    key: 'reminderForDate',
    title: 'SettingsMenuWorkspaceReminderItem.forDate',
    presets: USER_REMINDERS_BY_CONSTRAINT.fullDay,
  },
  {
    key: 'reminderForDatetime',
    title: 'SettingsMenuWorkspaceReminderItem.forDatetime',
    presets: USER_REMINDERS_BY_CONSTRAINT.hasTime,
  },
] as const;

/** For each workspace, the default reminders of the cards that are assigned to the user. */
export function SettingsMenuWorkspaceReminders() {
  const spaces = useAtomValue(spaceSelectors.activeAsMap);
  const { settings, failure, retry, change } = useCardReminderSettings();
  // Stays undefined until the settings arrive, which differs from an empty array. A setting whose
  // space isn't in the map is dropped: three settings with one unknown space give two rows.
  const rows = settings?.flatMap((item) => {
    const space = spaces.get(item.spaceId);
    return space ? <WorkspaceReminders key={space.id} name={space.name} item={item} onChange={change} /> : [];
  });
  // Comes before the failure check, so rows that are already loaded stay visible if a failure is
  // reported as well.
  if (rows?.length) return rows;
  if (failure) {
    return (
      <LoadFailure onRetry={retry}>
        <RequestErrorMessage error={failure.error} fallback="_.errors.unknown.error-occoured" />
      </LoadFailure>
    );
  }
  // No failure at this point: an empty array means that there is no workspace to list, and
  // undefined means that the settings are still loading.
  return (
    <ListMessage>
      {rows ? (
        <FormattedMessage id="SettingsMenuWorkspaceReminders.noWorkspaces" />
      ) : (
        <Delayed>
          <LoadingSpinnerIcon />
        </Delayed>
      )}
    </ListMessage>
  );
}

interface WorkspaceRemindersProps {
  name: string;
  item: CardReminderSetting;
  onChange: (item: CardReminderSetting) => void;
}

/**
 * `onChange` expects the whole setting, so both handlers spread `item` to keep its other fields,
 * such as the space id.
 */
function WorkspaceReminders({ name, item, onChange }: WorkspaceRemindersProps) {
  const { formatMessage } = useI18n();
  // `null` means that reminders are off, which also hides the two groups. Switching off discards
  // the chosen presets, and switching on again starts from `DEFAULTS`. Picking a preset replaces
  // one key and keeps the other, so a new value for `reminderForDate` leaves `reminderForDatetime`
  // alone. A reminder whose type isn't `preset` shows no selected option.
  const { reminderSettings } = item;
  return (
    <div className="SettingsMenuWorkspaceReminders__workspace">
      <CardMenuSectionItem
        isLabel
        icon={<Users aria-hidden />}
        accessory={
          <Switch
            label={name}
            checked={reminderSettings !== null}
            onChange={(isOn) => onChange({ ...item, reminderSettings: isOn ? DEFAULTS : null })}
          />
        }
      >
        <bdi data-private="lipsum">{name}</bdi>
      </CardMenuSectionItem>
      {reminderSettings &&
        GROUPS.map(({ key, title, presets }) => (
          <div key={key}>
            <CardMenuSectionTitle>{formatMessage(title)}</CardMenuSectionTitle>
            <SettingsMenuChoice<string>
              options={presets.map((value) => ({ value, label: formatMessage(`_.reminders.card.${value}`) }))}
              value={reminderSettings[key]?.type === 'preset' ? reminderSettings[key].value : undefined}
              onChange={(value) =>
                onChange({
                  ...item,
                  reminderSettings: { ...reminderSettings, [key]: { type: 'preset', value } },
                })
              }
            />
          </div>
        ))}
    </div>
  );
}
