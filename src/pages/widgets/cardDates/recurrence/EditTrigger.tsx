/*
 * Shows the event that creates the next card as a menu row, and exports the helpers that look up
 * and list named records. Three triggers need no further data, while moving to a section and
 * adding a tag each carry an id chosen in a submenu. The current trigger decides both the row's
 * text and the marked item. A choice closes the menu and sends a complete new trigger to the
 * parent, so no id from the previous trigger is carried over.
 */
import { useAtomValue } from 'jotai';
import type { Ref } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import type { CardRecurrenceTrigger } from '../../../../model/records/CardRecurrence';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { RecurrenceMenuRow } from './RecurrenceMenuRow';
import { NO_VALUE } from './recurrenceTexts';

const TEXTS = 'CardRecurrenceModal.EditTrigger';

const SIMPLE_TRIGGER_TEXTS = {
  card_due: `${TEXTS}.current-task-is-due`,
  card_checked: `${TEXTS}.task-is-marked-as-complete`,
  card_archived: `${TEXTS}.task-is-archived`,
} as const;

export interface NamedRecord {
  readonly id: string;
  readonly name: string;
}

interface EditTriggerProps {
  boardId: string;
  sections: readonly NamedRecord[];
  tags: readonly NamedRecord[];
  trigger: CardRecurrenceTrigger;
  onChange: (trigger: CardRecurrenceTrigger) => void;
  ref?: Ref<HTMLButtonElement> | undefined;
}

/**
 * Falls back to the placeholder both for an undefined id and for an id that is not in the list, so
 * callers can pass either without a check.
 */
export function findName(records: readonly NamedRecord[], id: string | undefined): string {
  return records.find((record) => record.id === id)?.name ?? NO_VALUE;
}

/** Menu items for choosing one section or tag. */
export function renderNamedItems(
  records: readonly NamedRecord[],
  chosenId: string | undefined,
  onChoose: (id: string) => void,
) {
  return records.map(({ id, name }) => (
    <DropdownMenu.Item key={id} selected={id === chosenId} onClick={() => onChoose(id)}>
      <div className="u-cut" dir="auto" data-private="lipsum">
        {name}
      </div>
    </DropdownMenu.Item>
  ));
}

/** Chooses the event that creates the next card of a series. */
export function EditTrigger({ boardId, sections, tags, trigger, onChange, ref }: EditTriggerProps) {
  const { formatMessage } = useI18n();
  const space = useAtomValue(spaceSelectors.byBoardId(boardId));
  // A space that is not found counts as having no checkboxes.
  const hasCheckboxes = !!space && space.showCheckboxForCards !== ShowCardCheckboxMode.Never;
  // Completing a card is offered only where cards can show a checkbox. The type stays in the list
  // if it is the current trigger, so that an existing choice is still shown as selected. In a
  // space without checkboxes, a rule set to card_due gets two simple items and one set to
  // card_checked gets three.
  const types = (['card_due', 'card_checked', 'card_archived'] as const).filter(
    (type) => type !== 'card_checked' || hasCheckboxes || trigger.type === type,
  );
  // The ids are stored in arrays, of which this editor reads the first and writes exactly one.
  // Both constants are undefined for other trigger types, so nothing is marked in that submenu.
  const sectionId = trigger.type === 'card_moved_sections' ? trigger.sectionId[0] : undefined;
  const tagId = trigger.type === 'card_tag_added' ? trigger.tagId[0] : undefined;
  const getValue = () => {
    if (trigger.type === 'card_moved_sections')
      return formatMessage(`${TEXTS}.task-moves-to-section`, { section: findName(sections, sectionId) });
    if (trigger.type === 'card_tag_added')
      return formatMessage(`${TEXTS}.tag-changed-to-tag`, { tag: findName(tags, tagId) });
    // Only the triggers without an id reach this line, and each of them has a text in the table.
    return formatMessage(SIMPLE_TRIGGER_TEXTS[trigger.type]);
  };

  // Builds the menu from the simple triggers followed by the two submenus. Without tags, the tag
  // submenu is disabled and a tooltip gives the reason; with tags, the tooltip's text is false.
  const renderItems = (close: () => void) => {
    // Every item goes through here, including those inside the submenus, so each choice closes the
    // menu before the parent is told.
    const choose = (chosen: CardRecurrenceTrigger) => {
      close();
      onChange(chosen);
    };
    return (
      <>
        {types.map((type) => (
          <DropdownMenu.Item key={type} selected={type === trigger.type} onClick={() => choose({ type })}>
            {formatMessage(SIMPLE_TRIGGER_TEXTS[type])}
          </DropdownMenu.Item>
        ))}
        <TooltipSmallInfo text={tags.length === 0 && formatMessage(`${TEXTS}.no-tags`)}>
          <DropdownMenu.SubMenu
            id="tags"
            theme="modern"
            label={formatMessage(`${TEXTS}.tag-changed-to`)}
            disabled={tags.length === 0}
          >
            {renderNamedItems(tags, tagId, (id) => choose({ type: 'card_tag_added', tagId: [id] }))}
          </DropdownMenu.SubMenu>
        </TooltipSmallInfo>
        <DropdownMenu.SubMenu id="sections" theme="modern" label={formatMessage(`${TEXTS}.task-moves-to`)}>
          {renderNamedItems(sections, sectionId, (id) =>
            choose({ type: 'card_moved_sections', sectionId: [id] }),
          )}
        </DropdownMenu.SubMenu>
      </>
    );
  };
  return (
    <RecurrenceMenuRow
      ref={ref}
      label={formatMessage(`${TEXTS}.new-task-is-created-when`)}
      value={getValue()}
      renderItems={renderItems}
    />
  );
}
