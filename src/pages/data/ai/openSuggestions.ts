import { atom } from 'jotai';

/** The ID of the task whose sub-task suggestions are open. */
export const suggestedTaskState = atom<string | null>(null);

/** The checklist whose item suggestions are open. */
export const suggestedChecklistState = atom<{
  readonly cardId: string;
  readonly checklistId: string;
} | null>(null);
