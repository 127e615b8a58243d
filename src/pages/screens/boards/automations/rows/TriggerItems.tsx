/*
 * Builds the trigger menu from the two text tables: a submenu with an EntityPicker for each list
 * type, then an item for each plain type on offer. A checked record passes through
 * createToggleList and createListTrigger to onChange. The key order of the tables is the order of
 * the menu.
 */
import { useAtomValue } from 'jotai';
import { useI18n } from '../../../../../i18n/useI18n';
import type { BoardAutomationTrigger } from '../../../../data/automations/BoardAutomation';
import { hasCardCheckboxes } from '../../../../data/workspaces/hasCardCheckboxes';
import { spaceSelectors } from '../../../../data/workspaces/spaceSelectors';
import { DropdownMenuItem } from '../../../../kit/menus/dropdown/DropdownMenuItem';
import { DropdownMenuSubMenu } from '../../../../kit/menus/dropdown/DropdownMenuSubMenu';
import {
  createListTrigger,
  getTriggerReferences,
  LIST_TRIGGERS,
  type ListTriggerType,
  PLAIN_TRIGGERS,
  type PlainTriggerType,
} from '../texts/triggerTexts';
import { createToggleList } from './createToggleList';
import { EntityPicker } from './EntityPicker';

interface TriggerItemsProps {
  boardId: string;
  trigger: BoardAutomationTrigger | null;
  /** Called with null when the last reference is unchecked. */
  onChange: (trigger: BoardAutomationTrigger | null) => void;
  closeMenu: () => void;
}

/** The menu in which the user chooses what triggers an automation. */
export function TriggerItems({ boardId, trigger, onChange, closeMenu }: TriggerItemsProps) {
  const { formatMessage } = useI18n();
  const canCheckCards = hasCardCheckboxes(useAtomValue(spaceSelectors.byBoardId(boardId)));
  // card_checked depends on the card checkboxes of the board's space. It is offered without them
  // if it is the current trigger, so that the menu still shows what is selected.
  const plainTypes = (Object.keys(PLAIN_TRIGGERS) as PlainTriggerType[]).filter(
    (type) => type !== 'card_checked' || canCheckCards || trigger?.type === type,
  );
  return (
    <>
      {(Object.keys(LIST_TRIGGERS) as ListTriggerType[]).map((type) => {
        const isSelected = trigger?.type === type;
        // The submenus of other types start from an empty list, so a check there replaces the
        // trigger: with card_moved_sections on two sections, checking one tag gives card_tag_added
        // with that tag alone.
        const references = (isSelected && getTriggerReferences(trigger)) || [];
        return (
          <DropdownMenuSubMenu
            key={type}
            id={type}
            label={formatMessage(LIST_TRIGGERS[type].menuItem)}
            selected={isSelected}
          >
            <EntityPicker
              boardId={boardId}
              kind={LIST_TRIGGERS[type].kind}
              {...createToggleList(references, (changed) => onChange(createListTrigger(type, changed)))}
            />
          </DropdownMenuSubMenu>
        );
      })}
      {plainTypes.map((type, index) => (
        <DropdownMenuItem
          key={type}
          withDivider={index === 0}
          selected={trigger?.type === type}
          onClick={() => {
            // A plain type leaves nothing more to choose, so the menu closes, and the new trigger
            // drops any earlier references.
            closeMenu();
            onChange({ type, filterConfig: {} });
          }}
        >
          {formatMessage(PLAIN_TRIGGERS[type].menuItem)}
        </DropdownMenuItem>
      ))}
    </>
  );
}
