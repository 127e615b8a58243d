import { expect, test } from 'vitest';
import { LeaveGuards } from './LeaveGuards';

test('each dialog with unsaved input is asked, the top one first, and any of them can refuse', () => {
  const guards = new LeaveGuards();
  const log: string[] = [];
  const unsaved = new Set(['bottom', 'top']);
  let agree = () => {};
  for (const name of ['bottom', 'saved', 'top']) {
    guards.add((leave) => {
      if (!unsaved.has(name)) return false;
      log.push(name);
      agree = () => {
        unsaved.delete(name);
        leave();
      };
      return true;
    });
  }
  guards.request(() => log.push('left'));
  expect(log).toEqual(['top']);
  agree();
  expect(log).toEqual(['top', 'bottom']);
  agree();
  expect(log).toEqual(['top', 'bottom', 'left']);
});
