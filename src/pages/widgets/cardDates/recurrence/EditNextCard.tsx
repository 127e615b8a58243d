/*
 * Shows the settings for the next card either as one sentence with clickable phrases or as a group
 * of menu rows. Both views read the same recurrence state passed in by the parent, and the rows
 * write each choice straight back to it. A click on a phrase switches to the rows, and nothing
 * here switches back, so the sentence returns only when the component is mounted anew. One table
 * of fields drives the sentence, the menu and the counting, which keeps them in step.
 */
import { useAtomValue } from 'jotai';
import { type ReactNode, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardRecurrenceFieldsToDuplicate } from '../../../../model/records/CardRecurrence';
import type { useRecurrenceState } from '../../../data/reminders/useRecurrenceState';
import { sectionSelectors } from '../../../data/sections/sectionSelectors';
import { tagSelectors } from '../../../data/tags/tagSelectors';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { EditTrigger, findName, renderNamedItems } from './EditTrigger';
import { RecurrenceMenuRow } from './RecurrenceMenuRow';
import './EditNextCard.css';

const SUMMARY = 'CardRecurrenceModal.footer';

/**
 * A new entry here shows up in the sentence, the menu and the "all data" check at once. Each key
 * has to be a property of the fields to duplicate, since it is used to read and write them.
 */
const FIELDS = [
  { key: 'owners', label: '_.filters.assignees', phrase: `${SUMMARY}.assignees` },
  { key: 'tags', label: '_.tags.title', phrase: `${SUMMARY}.tags` },
  { key: 'note', label: '_.tasks.note', phrase: `${SUMMARY}.notes` },
  { key: 'cardChecklist', label: '_.checklist', phrase: `${SUMMARY}.checklists` },
  { key: 'cardAttachment', label: 'TaskEditPaneDetails.attachments.title', phrase: `${SUMMARY}.attachments` },
  { key: 'customFields', label: 'CardRecurrenceModal.customFields', phrase: `${SUMMARY}.customFields` },
] as const;

const SIMPLE_TRIGGER_PHRASES = {
  card_due: `${SUMMARY}.time-due`,
  card_checked: `${SUMMARY}.marked-as-complete`,
  card_archived: `${SUMMARY}.archived`,
} as const;

interface EditNextCardProps {
  state: ReturnType<typeof useRecurrenceState>;
  boardId: string;
}

/** Says when, where and with which contents the next card is created. A click on a phrase shows the editors. */
export function EditNextCard({ state, boardId }: EditNextCardProps) {
  const { trigger, fieldsToDuplicate, createInSectionId } = state;
  const { formatMessage, formatList } = useI18n();
  const sections = useAtomValue(sectionSelectors.byBoardId(boardId));
  const tags = useAtomValue(tagSelectors.byBoardId(boardId));
  const triggerButton = useRef<HTMLButtonElement>(null);
  const [isEditing, setIsEditing] = useState(false);

  // All hooks have to stay above this return, as React needs the same hooks in the same order in
  // both views.
  if (isEditing) {
    return (
      <>
        <EditTrigger
          ref={triggerButton}
          boardId={boardId}
          sections={sections}
          tags={tags}
          trigger={trigger}
          onChange={state.setTrigger}
        />
        <RecurrenceMenuRow
          label={formatMessage('CardRecurrenceModal.new-task-will-appear-under')}
          value={findName(sections, createInSectionId)}
          renderItems={(close) =>
            renderNamedItems(sections, createInSectionId, (id) => {
              close();
              state.setCreateInSectionId(id);
            })
          }
        />
        <EditFieldsToDuplicate
          fields={fieldsToDuplicate}
          areTagsDisabled={trigger.type === 'card_tag_added'}
          onChange={state.setFieldsToDuplicate}
        />
      </>
    );
  }

  // The trigger row exists only in the editing view. Without flushSync the state change would be
  // rendered later, the ref would still be empty on the next line, and focus would be lost along
  // with the clicked phrase.
  const edit = () => {
    flushSync(() => setIsEditing(true));
    triggerButton.current?.focus();
  };
  // An empty text is returned as it is, so no blank button appears when there is nothing to name.
  const renderPhrase = (text: ReactNode) =>
    text && (
      <button type="button" className="EditNextCard__phrase" data-private="lipsum" onClick={edit}>
        {text}
      </button>
    );
  const getTriggerPhrase = () => {
    if (trigger.type === 'card_moved_sections')
      return formatMessage(`${SUMMARY}.moves-to-section`, {
        section: findName(sections, trigger.sectionId[0]),
      });
    if (trigger.type === 'card_tag_added')
      return formatMessage(`${SUMMARY}.tag-changed-to`, { tag: findName(tags, trigger.tagId[0]) });
    // The two triggers that carry an id have returned above, so the type left here is a key of the
    // phrase table.
    return formatMessage(SIMPLE_TRIGGER_PHRASES[trigger.type]);
  };
  const copied = FIELDS.filter(({ key }) => fieldsToDuplicate[key]).map(({ phrase }) =>
    formatMessage(phrase),
  );
  // With all six fields on, one phrase replaces the list. With only tags and note on, the list
  // joins those two phrases with a conjunction.
  const fieldsPhrase =
    copied.length === FIELDS.length
      ? formatMessage(`${SUMMARY}.all-data`)
      : formatList(copied, { type: 'conjunction', style: 'long' });
  return (
    <p className="EditNextCard">
      {formatMessage(SUMMARY, {
        trigger: renderPhrase(getTriggerPhrase()),
        section: renderPhrase(findName(sections, createInSectionId)),
        fieldsToDuplicate: renderPhrase(fieldsPhrase),
      })}
    </p>
  );
}

interface EditFieldsToDuplicateProps {
  fields: CardRecurrenceFieldsToDuplicate;
  areTagsDisabled: boolean;
  onChange: (fields: Partial<CardRecurrenceFieldsToDuplicate>) => void;
}

/**
 * Lets the user toggle the fields one by one or all at once, sending only the changed keys as a
 * partial update. When areTagsDisabled is set, the "all data" item is disabled as well, because it
 * would write the tags field too.
 */
function EditFieldsToDuplicate({ fields, areTagsDisabled, onChange }: EditFieldsToDuplicateProps) {
  const { formatMessage } = useI18n();
  // With four of six fields on, isAll is false, so the row shows a count of 4 and a click on "all
  // data" turns all six on. A second click turns all six off.
  const count = FIELDS.filter(({ key }) => fields[key]).length;
  const isAll = count === FIELDS.length;
  const allData = formatMessage('CardRecurrenceModal.all-data');
  const renderItems = () => (
    <>
      <DropdownMenu.Item
        isClickable
        selected={isAll}
        aria-pressed={isAll}
        disabled={areTagsDisabled}
        onClick={() => onChange(Object.fromEntries(FIELDS.map(({ key }) => [key, !isAll])))}
      >
        <b>{allData}</b>
      </DropdownMenu.Item>
      {FIELDS.map(({ key, label }) => (
        <DropdownMenu.Item
          key={key}
          isClickable
          selected={fields[key]}
          aria-pressed={fields[key]}
          disabled={key === 'tags' && areTagsDisabled}
          onClick={() => onChange({ [key]: !fields[key] })}
        >
          {formatMessage(label)}
        </DropdownMenu.Item>
      ))}
    </>
  );
  return (
    <RecurrenceMenuRow
      label={formatMessage('CardRecurrenceModal.new-task-will-include')}
      value={isAll ? allData : formatMessage('CardRecurrenceModal.selected', { count })}
      renderItems={renderItems}
    />
  );
}
