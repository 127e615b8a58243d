import { type CardRecurrence, initialFieldsToDuplicate } from '../../src/model/records/CardRecurrence';

/** Returns the rule of a card that repeats daily when it is due. */
export function createRecurrence(): CardRecurrence {
  return {
    type: 'daily',
    repeatEvery: 1,
    terminationType: null,
    trigger: { type: 'card_due' },
    fieldsToDuplicate: initialFieldsToDuplicate,
    createInSection: 'todo',
    timezone: 'UTC',
  };
}
