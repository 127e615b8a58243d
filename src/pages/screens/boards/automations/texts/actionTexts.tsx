import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../../../i18n/FormattedMessage';
import type { MessageId } from '../../../../../i18n/MessageId';
import type {
  AutomationActionType,
  AutomationDueInterval,
  AutomationEntityRef,
  BoardAutomationAction,
} from '../../../../data/automations/BoardAutomation';
import { type EntityKind, ReferenceList } from './ReferenceList';

interface ActionTexts {
  readonly text: MessageId;
  /** The placeholder in the text for what the user chooses. */
  readonly argument?: string;
  readonly kind?: EntityKind;
}

/** The types whose actions refer to sections, tags or members. */
export type ListActionType = 'move_section' | 'add_owners' | 'remove_owners' | 'add_tags' | 'remove_tags';

export const ACTION_TEXTS = {
  move_section: { text: '_.boardAutomations.texts.action.move-to', argument: 'section', kind: 'section' },
  add_owners: { text: '_.boardAutomations.texts.action.assign-to', argument: 'owners', kind: 'member' },
  remove_owners: { text: '_.boardAutomations.texts.action.unassign', argument: 'owners', kind: 'member' },
  remove_all_owners: { text: '_.boardAutomations.texts.action.remove-all-owners' },
  add_tags: { text: '_.boardAutomations.texts.action.add-tags', argument: 'tags', kind: 'tag' },
  remove_tags: { text: '_.boardAutomations.texts.action.remove-tags', argument: 'tags', kind: 'tag' },
  remove_all_tags: { text: '_.boardAutomations.texts.action.remove-all-tags' },
  add_due_date: { text: '_.boardAutomations.texts.action.set-due-date', argument: 'date' },
  remove_due_date: { text: '_.boardAutomations.texts.action.remove-due-date' },
  check: { text: '_.boardAutomations.texts.action.mark-as-complete' },
} as const satisfies Readonly<Record<AutomationActionType, ActionTexts>>;

/** Stands for what the user has yet to choose in a preset. */
export const ANY_REFERENCE_TEXTS: Readonly<Record<EntityKind, MessageId>> = {
  section: '_.boardAutomations.texts.this-section',
  tag: '_.boardAutomations.texts.this-tag',
  member: '_.boardAutomations.texts.this-member',
};

export const INTERVAL_NAMES: Readonly<Record<AutomationDueInterval, MessageId>> = {
  same_day: '_.boardAutomations.action.due-date.same-day',
  next_day: '_.boardAutomations.action.due-date.next-day',
  in_2_days: '_.boardAutomations.action.due-date.in-two-days',
  following_week: '_.boardAutomations.action.due-date.following-week',
  in_2_weeks: '_.boardAutomations.action.due-date.in-two-weeks',
  following_month: '_.boardAutomations.action.due-date.following-month',
};

/** Returns the name of an interval, or an unknown interval unchanged. */
export function getAutomationDueDate(dueInterval: AutomationDueInterval): ReactNode {
  const name = INTERVAL_NAMES[dueInterval];
  return name ? <FormattedMessage id={name} /> : dueInterval;
}

/** Returns the references of an action, or an empty list if it has none. */
export function getActionReferences(action: BoardAutomationAction | null): readonly AutomationEntityRef[] {
  switch (action?.type) {
    case 'move_section':
      return [action.sectionId];
    case 'add_owners':
    case 'remove_owners':
      return action.owners;
    case 'add_tags':
    case 'remove_tags':
      return action.tags;
    default:
      return [];
  }
}

/** Returns null for an empty list. A card can only move to one section, so the last one counts. */
export function createListAction(
  type: ListActionType,
  references: readonly AutomationEntityRef[],
): BoardAutomationAction | null {
  const last = references.at(-1);
  if (!last) return null;
  switch (type) {
    case 'move_section':
      return { type, sectionId: last };
    case 'add_owners':
    case 'remove_owners':
      return { type, owners: references };
    case 'add_tags':
    case 'remove_tags':
      return { type, tags: references };
  }
}

interface ActionTextProps {
  boardId: string;
  action: BoardAutomationAction;
  /** Wraps what the user has chosen: each name, the interval, or the whole text if there is nothing else. */
  renderSlot?: ((content: ReactNode) => ReactNode) | undefined;
}

export function ActionText({ boardId, action, renderSlot = (content) => content }: ActionTextProps) {
  const texts: ActionTexts | undefined = ACTION_TEXTS[action.type];
  // A newer service may know more types.
  if (!texts) return renderSlot(action.type);
  const { text, argument, kind } = texts;
  if (argument === undefined) return renderSlot(<FormattedMessage id={text} />);
  const value = kind ? (
    <ReferenceList
      boardId={boardId}
      kind={kind}
      references={getActionReferences(action)}
      type="conjunction"
      renderName={renderSlot}
    />
  ) : (
    action.type === 'add_due_date' && renderSlot(getAutomationDueDate(action.dueInterval))
  );
  return <FormattedMessage id={text} values={{ [argument]: value }} />;
}
