/*
 * Builds the menu for one action of an automation and reports each choice as a complete action
 * object. Kinds that need references or an interval open a sub menu, while the remaining ones are
 * plain items that act at once. The menu and its pickers work on the same current action and the
 * same callback, so a choice in one sub menu replaces an action of another type. What appears as
 * selected follows from the action passed in, not from state kept here.
 */
import { UserRoundX } from 'lucide-react';
import type { ReactNode } from 'react';
import type { MessageId } from '../../../../../i18n/MessageId';
import { useI18n } from '../../../../../i18n/useI18n';
import {
  AUTOMATION_DUE_INTERVALS,
  type AutomationActionOptions,
  type AutomationActionType,
  type BoardAutomationAction,
} from '../../../../data/automations/BoardAutomation';
import { DropdownMenuItem } from '../../../../kit/menus/dropdown/DropdownMenuItem';
import { DropdownMenuSubMenu } from '../../../../kit/menus/dropdown/DropdownMenuSubMenu';
import { FilterMultiSelectionOption } from '../../../../widgets/filterMenu/FilterMultiSelectionOption';
import {
  ACTION_TEXTS,
  createListAction,
  getActionReferences,
  INTERVAL_NAMES,
  type ListActionType,
} from '../texts/actionTexts';
import { createToggleList } from './createToggleList';
import { EntityPicker } from './EntityPicker';
import './ActionItems.css';

interface ChoiceProps {
  boardId: string;
  action: BoardAutomationAction | null;
  /** Called with null when the last reference is unchecked. */
  onChange: (action: BoardAutomationAction | null) => void;
}

/** The sections, tags or members of an action of the given type. */
export function ActionPicker({ type, boardId, action, onChange }: ChoiceProps & { type: ListActionType }) {
  // References don't carry over between types. If the action is add_tags with two tags, the picker
  // for remove_tags starts with nothing checked.
  const references = action?.type === type ? getActionReferences(action) : [];
  const list = createToggleList(references, (changed) => {
    const next = createListAction(type, changed);
    // A card is always in some section, so a click on the chosen one changes nothing.
    if (next || type !== 'move_section') onChange(next);
  });
  return <EntityPicker boardId={boardId} kind={ACTION_TEXTS[type].kind} {...list} />;
}

/**
 * The intervals exclude each other, since an action holds just one. A click on the selected
 * interval reports the same action again and doesn't clear it.
 */
export function DueIntervalPicker({ action, onChange }: Omit<ChoiceProps, 'boardId'>) {
  const { formatMessage } = useI18n();
  return AUTOMATION_DUE_INTERVALS.map((dueInterval) => (
    <FilterMultiSelectionOption
      key={dueInterval}
      text={formatMessage(INTERVAL_NAMES[dueInterval])}
      isSelected={action?.type === 'add_due_date' && action.dueInterval === dueInterval}
      onToggle={() => onChange({ type: 'add_due_date', dueInterval })}
    />
  ));
}

interface ActionItemsProps extends ChoiceProps {
  /** The kinds of action to offer. */
  options: AutomationActionOptions;
  /**
   * Called by the plain items only. A choice in a sub menu leaves the menu open, so that the user
   * can check several entries.
   */
  closeMenu: () => void;
}

/** The menu in which the user chooses one action of an automation. */
export function ActionItems({ options, closeMenu, ...choice }: ActionItemsProps) {
  const { formatMessage } = useI18n();
  const { action, onChange } = choice;

  // A sub menu is marked as selected if the action has one of its types, so remove_all_tags marks
  // the same one as remove_tags. The joined types form the id, such as
  // "remove_tags,remove_all_tags", and no two sub menus may therefore list the same types.
  const renderSubMenu = (types: readonly AutomationActionType[], label: MessageId, content: ReactNode) => (
    <DropdownMenuSubMenu
      id={types.join()}
      label={formatMessage(label)}
      selected={!!action && types.includes(action.type)}
    >
      {content}
    </DropdownMenuSubMenu>
  );
  // Works like a checkbox: a second click clears the action with null. Checking it replaces the
  // references chosen in the picker below, which then shows none as checked because the type no
  // longer matches.
  const renderRemoveAll = (
    type: 'remove_all_owners' | 'remove_all_tags',
    text: MessageId,
    icon?: ReactNode,
  ) => (
    <>
      <FilterMultiSelectionOption
        text={formatMessage(text)}
        startAdornment={icon}
        isSelected={action?.type === type}
        onToggle={() => onChange(action?.type === type ? null : { type })}
      />
      <hr className="ActionItems__separator" />
    </>
  );
  // These types need no further data, so the type alone is a finished action and the menu can
  // close. Unlike the options that remove everything, a second click sets the same action again.
  const renderItem = (type: 'remove_due_date' | 'check', text: MessageId) => (
    <DropdownMenuItem
      selected={action?.type === type}
      onClick={() => {
        closeMenu();
        onChange({ type });
      }}
    >
      {formatMessage(text)}
    </DropdownMenuItem>
  );

  // An option that is off leaves out its whole entry. Some options cover two types: removeOwners
  // decides about both remove_owners and remove_all_owners, and removeTags does the same for tags.
  return (
    <>
      {options.move &&
        renderSubMenu(
          ['move_section'],
          '_.boardAutomations.action.dropdown.move-to',
          <ActionPicker type="move_section" {...choice} />,
        )}
      {options.addOwners &&
        renderSubMenu(
          ['add_owners'],
          '_.boardAutomations.action.dropdown.assign-to',
          <ActionPicker type="add_owners" {...choice} />,
        )}
      {options.removeOwners &&
        renderSubMenu(
          ['remove_owners', 'remove_all_owners'],
          '_.boardAutomations.action.dropdown.unassign',
          <>
            {renderRemoveAll(
              'remove_all_owners',
              '_.boardAutomations.action.dropdown.remove-all-assignee',
              <UserRoundX aria-hidden />,
            )}
            <ActionPicker type="remove_owners" {...choice} />
          </>,
        )}
      {options.addTags &&
        renderSubMenu(
          ['add_tags'],
          '_.boardAutomations.action.dropdown.add-tag',
          <ActionPicker type="add_tags" {...choice} />,
        )}
      {options.removeTags &&
        renderSubMenu(
          ['remove_tags', 'remove_all_tags'],
          '_.boardAutomations.action.dropdown.remove-tag',
          <>
            {renderRemoveAll('remove_all_tags', '_.boardAutomations.action.dropdown.remove-all-tags')}
            <ActionPicker type="remove_tags" {...choice} />
          </>,
        )}
      {options.addDueDate &&
        renderSubMenu(
          ['add_due_date'],
          '_.boardAutomations.action.dropdown.add-due-date',
          <DueIntervalPicker {...choice} />,
        )}
      {options.removeDueDate &&
        renderItem('remove_due_date', '_.boardAutomations.action.dropdown.remove-due-date')}
      {options.check && renderItem('check', '_.boardAutomations.action.dropdown.mark-as-complete')}
    </>
  );
}
