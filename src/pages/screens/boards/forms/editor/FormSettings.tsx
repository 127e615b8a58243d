/*
 * Shows the settings of a form beside its questions: the section for new entries, the confirmation
 * message, the public link, the last day for answers and the delete button. Each edit goes
 * straight into the draft through `change` and reaches the service when the draft is saved.
 * Deletion is left to the caller.
 */
import { endOfDay, lightFormat, parseISO } from 'date-fns';
import { useId } from 'react';
import { useI18n } from '../../../../../i18n/useI18n';
import { FormStatus } from '../../../../../model/enums/FormStatus';
import { getBoardFormLink } from '../../../../data/forms/useBoardForms';
import { useSyncSectionsByBoard } from '../../../../data/sections/useSyncSectionsByBoard';
import { ButtonRounded } from '../../../../kit/buttons/ButtonRounded';
import { CopyButton } from '../../../../kit/buttons/copy/CopyButton';
import { DynamicTextArea } from '../../../../kit/fields/DynamicTextArea';
import { Select } from '../../../../kit/selects/Select';
import { DatepickerField } from '../../../../widgets/customFields/editors/DatepickerField';
import type { BoardFormDraft } from './useBoardFormDraft';
import './FormSettings.css';

/**
 * `isStored` is false for a form that is not among the board's saved ones. There is nothing to
 * delete then, so the button is disabled.
 */
interface FormSettingsProps extends Pick<BoardFormDraft, 'draft' | 'change' | 'isStored'> {
  isDisabled: boolean;
  onDelete: () => void;
}

/**
 * The chosen day is parsed as local time and stored as the timestamp of its last millisecond,
 * 23:59:59.999. Formatting that timestamp, again in local time, gives the same day back to the
 * date field. Clearing the field passes undefined, which removes the setting from the config.
 */
export function FormSettings({ draft, change, isStored, isDisabled, onDelete }: FormSettingsProps) {
  const { formatMessage } = useI18n();
  // Prefix that keeps the heading's id unique in the page, so the select can refer to it as its
  // label.
  const id = useId();
  const { id: formId, boardId, status, config } = draft;
  // The fallback to the first section affects what the select shows. The draft keeps its old
  // `targetSectionId` until the user chooses another. On a board without sections, the select gets
  // an empty value.
  const sections = useSyncSectionsByBoard(boardId);
  // If the chosen section has been archived, the service uses the first one.
  const section = sections.find((candidate) => candidate.id === config.targetSectionId) ?? sections[0];
  // The link depends on the form's id alone, so it can be built for any draft, but it is shown
  // only while the status is active. Otherwise a hint takes its place.
  const link = getBoardFormLink(formId);
  const sectionLabel = formatMessage('BoardFormEditor.setting.newEntriesWillGoUnder');
  const messageLabel = formatMessage('BoardFormEditor.setting.confirmationMessage');
  return (
    <div className="FormSettings">
      <h3 id={`${id}section`}>{sectionLabel}</h3>
      <Select
        aria-labelledby={`${id}section`}
        options={sections.map(({ id: value, name }) => ({ value, label: name }))}
        value={section?.id ?? ''}
        disabled={isDisabled}
        onChange={(targetSectionId) => change({ targetSectionId })}
      />
      <h3>{messageLabel}</h3>
      <DynamicTextArea
        className="FormSettings__message"
        aria-label={messageLabel}
        value={config.confirmationMessage ?? ''}
        disabled={isDisabled}
        onChange={(confirmationMessage) => change({ confirmationMessage })}
      />
      <h3>{formatMessage('BoardFormEditor.setting.linkToForm')}</h3>
      {status === FormStatus.ACTIVE ? (
        <span className="FormSettings__link">
          <span className="u-cut" dir="ltr">
            {link}
          </span>
          <CopyButton link={link} />
        </span>
      ) : (
        <p className="FormSettings__hint">{formatMessage('BoardFormEditor.setting.noLink')}</p>
      )}
      <h3>{formatMessage('BoardFormEditor.setting.expirationTime')}</h3>
      <DatepickerField
        label={formatMessage('BoardFormEditor.setting.expirationTime')}
        value={config.expirationTime ? lightFormat(config.expirationTime, 'yyyy-MM-dd') : null}
        disabled={isDisabled}
        // The form takes answers until the end of the chosen day.
        onChange={(day) => change({ expirationTime: day ? endOfDay(parseISO(day)).getTime() : undefined })}
      />
      <div className="FormSettings__delete">
        <ButtonRounded theme="secondary" disabled={!isStored || isDisabled} onClick={onDelete}>
          {formatMessage('BoardFormEditor.buttons.deleteForm')}
        </ButtonRounded>
      </div>
    </div>
  );
}
