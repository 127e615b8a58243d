import type { CardDateValue } from '../../../../model/cards/cardDueDate';
import type { CardRecurrence } from '../../../../model/records/CardRecurrence';
import type { CardReminder } from '../../../../model/records/CardReminder';

/** The card that a quick-add bar submits. */
export interface NewCardInput {
  readonly id: string;
  /** Trimmed, and without the words of a detected date. */
  readonly name: string;
  readonly sectionId: string;
  readonly dueDate: CardDateValue | null;
  readonly userReminders: readonly CardReminder[];
  readonly recurrence: CardRecurrence | null;
  /** Tag IDs. */
  readonly tags: readonly string[];
  /** Public user IDs. */
  readonly assignees: readonly string[];
}

export interface NewCardLines {
  readonly lines: readonly string[];
  readonly sectionId: string;
}
