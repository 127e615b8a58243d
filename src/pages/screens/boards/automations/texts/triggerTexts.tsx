/*
 * Holds the message ids of each trigger type and builds the text of a trigger from them, as a
 * whole sentence, as the half sentence of the editor or as a bare condition. List types refer to
 * sections, tags or members; plain types refer to nothing. getTriggerReferences and
 * createListTrigger translate between a trigger and its references in opposite directions, so they
 * must agree on the filterConfig field of each type.
 */
import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../../../i18n/FormattedMessage';
import type { MessageId } from '../../../../../i18n/MessageId';
import type {
  AutomationEntityRef,
  AutomationTriggerType,
  BoardAutomationTrigger,
} from '../../../../data/automations/BoardAutomation';
import { type EntityKind, ReferenceList } from './ReferenceList';

interface TriggerTexts {
  /** The whole sentence, with a placeholder for the actions. */
  readonly list: MessageId;
  /** The first half of the sentence. */
  readonly editor: MessageId;
  /** The condition alone, in languages that have no sentence form. */
  readonly prompt: MessageId;
  /**
   * The label in the menu of TriggerItems.
   */
  readonly menuItem: MessageId;
}

interface ListTriggerTexts extends TriggerTexts {
  readonly kind: EntityKind;
  /** The placeholder for the references in `list` and `editor`. */
  readonly argument: string;
  /**
   * The placeholder for the references in `prompt`, which can differ from `argument`:
   * card_tag_added uses "tag" in its sentences but "tags" in its prompt.
   */
  readonly promptArgument: string;
}

export type PlainTriggerType = 'card_created' | 'card_checked';
/**
 * A type added to AutomationTriggerType counts as a list type unless it is named as plain, and
 * LIST_TRIGGERS must then have texts for it.
 */
export type ListTriggerType = Exclude<AutomationTriggerType, PlainTriggerType>;

/**
 * TriggerSentence and PresetTrigger test for a key in this table, so an entry here is what makes a
 * type a list type at run time.
 */
export const LIST_TRIGGERS: Readonly<Record<ListTriggerType, ListTriggerTexts>> = {
  card_moved_sections: {
    list: '_.boardAutomations.list.trigger.card-moved-sections',
    editor: '_.boardAutomations.trigger.card-moved-sections',
    prompt: '_.boardAutomations.prompt.trigger.section-moved',
    menuItem: '_.boardAutomations.trigger.dropdown.moves-to',
    kind: 'section',
    argument: 'section',
    promptArgument: 'section',
  },
  card_tag_added: {
    list: '_.boardAutomations.list.trigger.card-tag-added',
    editor: '_.boardAutomations.trigger.card-tag-added',
    prompt: '_.boardAutomations.prompt.trigger.tag-added',
    menuItem: '_.boardAutomations.trigger.dropdown.adds-a-tag',
    kind: 'tag',
    argument: 'tag',
    promptArgument: 'tags',
  },
  card_owner_added: {
    list: '_.boardAutomations.list.trigger.card-owner-added',
    editor: '_.boardAutomations.trigger.card-owner-added',
    prompt: '_.boardAutomations.prompt.trigger.assigned-to',
    menuItem: '_.boardAutomations.trigger.dropdown.is-assigned-to',
    kind: 'member',
    argument: 'owner',
    promptArgument: 'owners',
  },
};

export const PLAIN_TRIGGERS: Readonly<Record<PlainTriggerType, TriggerTexts>> = {
  card_created: {
    list: '_.boardAutomations.list.trigger.card-created',
    editor: '_.boardAutomations.trigger.card-created',
    prompt: '_.boardAutomations.prompt.trigger.task-created',
    menuItem: '_.boardAutomations.trigger.dropdown.is-created',
  },
  card_checked: {
    list: '_.boardAutomations.list.trigger.card-marked-as-complete',
    editor: '_.boardAutomations.trigger.card-marked-as-complete',
    prompt: '_.boardAutomations.prompt.trigger.task-marked-as-completed',
    menuItem: '_.boardAutomations.trigger.dropdown.is-marked-as-complete',
  },
};

/** Returns the trigger's references, or null if its type has none or is unknown. */
export function getTriggerReferences(
  trigger: BoardAutomationTrigger | null,
): readonly AutomationEntityRef[] | null {
  // Each field holds a list, although its name is singular. An empty list is returned as it is, so
  // null says something about the type and not about the number of references.
  switch (trigger?.type) {
    case 'card_moved_sections':
      return trigger.filterConfig.sectionId;
    case 'card_tag_added':
      return trigger.filterConfig.tagId;
    case 'card_owner_added':
      return trigger.filterConfig.owner;
    default:
      return null;
  }
}

/** Returns null for an empty list, because a trigger needs at least one reference. */
export function createListTrigger(
  type: ListTriggerType,
  references: readonly AutomationEntityRef[],
): BoardAutomationTrigger | null {
  // The menus pass this null on to onChange, so unchecking the last record clears the trigger.
  if (references.length === 0) return null;
  // The cases cover all of ListTriggerType, so nothing follows the switch.
  switch (type) {
    case 'card_moved_sections':
      return { type, filterConfig: { sectionId: references } };
    case 'card_tag_added':
      return { type, filterConfig: { tagId: references } };
    case 'card_owner_added':
      return { type, filterConfig: { owner: references } };
  }
}

const bold = (text: ReactNode) => <b>{text}</b>;

/** The trigger's sentence, with an empty or unknown trigger's slot after "When a task". */
export function TriggerPlaceholder({ slot }: { slot: ReactNode }) {
  return <FormattedMessage id="_.boardAutomations.trigger.placeholder" values={{ b: bold, btn: slot }} />;
}

interface TriggerSentenceProps {
  type: AutomationTriggerType;
  form: 'list' | 'editor';
  /** The names of the trigger's references. */
  references?: ReactNode;
  /** Wraps the emphasised words of a trigger without references. */
  renderEmphasis: (text: ReactNode) => ReactNode;
  /** The texts of the actions, for the "list" form. */
  actions?: ReactNode;
}

/**
 * Fills the message for a type and form. A list type takes `references`, a plain type has its
 * words wrapped by renderEmphasis, and a type in neither table shows its raw name in the
 * placeholder sentence.
 */
export function TriggerSentence({ type, form, references, renderEmphasis, actions }: TriggerSentenceProps) {
  const values = { b: bold, em: renderEmphasis, actions };
  if (type in LIST_TRIGGERS) {
    const texts = LIST_TRIGGERS[type as ListTriggerType];
    // The key comes from the table: for card_owner_added the references fill "owner". It is spread
    // in last, so it would win over a shared value of the same name.
    return <FormattedMessage id={texts[form]} values={{ ...values, [texts.argument]: references }} />;
  }
  // The cast does not rule out an unknown type at run time, so `texts` can be undefined here.
  const texts = PLAIN_TRIGGERS[type as keyof typeof PLAIN_TRIGGERS];
  return texts ? (
    <FormattedMessage id={texts[form]} values={values} />
  ) : (
    <TriggerPlaceholder slot={renderEmphasis(type)} />
  );
}

interface TriggerTextProps {
  boardId: string;
  trigger: BoardAutomationTrigger;
  actions: ReactNode;
  /** Rendered directly after the condition. */
  mark?: ReactNode;
}

/** A listed automation as one sentence. */
export function TriggerText({ boardId, trigger, actions, mark }: TriggerTextProps) {
  // Attaches the mark to the condition itself, so it stays there wherever a translation puts the
  // actions. It is used for both `references` and `renderEmphasis` because a list type shows the
  // one and a plain type the other.
  const emphasise = (text: ReactNode) => (
    <>
      <em>{text}</em>
      {mark}
    </>
  );
  // For a plain type the references are null inside their wrapper, and TriggerSentence ignores
  // them.
  return (
    <TriggerSentence
      type={trigger.type}
      form="list"
      references={emphasise(renderReferences(boardId, trigger))}
      renderEmphasis={emphasise}
      actions={actions}
    />
  );
}

/** Returns the condition without the rest of the sentence. */
export function getTriggerText(boardId: string, trigger: BoardAutomationTrigger): ReactNode {
  const references = renderReferences(boardId, trigger);
  // renderReferences gives an element even for an empty list, so only plain and unknown types go
  // past this block.
  if (references) {
    const { prompt, promptArgument } = LIST_TRIGGERS[trigger.type as ListTriggerType];
    return <FormattedMessage id={prompt} values={{ [promptArgument]: references }} />;
  }
  // An unknown type has no texts here and is returned as its raw name.
  const texts = PLAIN_TRIGGERS[trigger.type as keyof typeof PLAIN_TRIGGERS];
  return texts ? <FormattedMessage id={texts.prompt} /> : trigger.type;
}

function renderReferences(boardId: string, trigger: BoardAutomationTrigger): ReactNode {
  const references = getTriggerReferences(trigger);
  if (!references) return null;
  // The references are not null at this point, so the type is one of the three list types and has
  // an entry.
  const { kind } = LIST_TRIGGERS[trigger.type as ListTriggerType];
  return <ReferenceList boardId={boardId} kind={kind} references={references} type="disjunction" />;
}
