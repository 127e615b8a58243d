import type { TestDevice } from '../src/service/testing/TestDevice';
import { createCategoryItems, createTaskItems } from './createTaskItems';

const AT_ONCE = 10_000;

/** Brings an account to so many tasks in 20 more lists. */
export async function pushTasks(device: TestDevice, count: number): Promise<void> {
  await device.push({ category: createCategoryItems().map((list) => ({ ...list, isDefault: false })) });
  const tasks = createTaskItems(count).slice(device.all('task').length);
  for (let first = 0; first < tasks.length; first += AT_ONCE) {
    await device.push({ task: tasks.slice(first, first + AT_ONCE) });
  }
}
