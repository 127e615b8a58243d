import type { TestDevice } from '../src/service/testing/TestDevice';
import { createCategoryItems, createTaskItems } from './createTaskItems';

const BATCH_SIZE = 10_000;

/** Adds 20 lists, and as many tasks as it takes for the account to have `count`. */
export async function pushTasks(device: TestDevice, count: number): Promise<void> {
  await device.push({ category: createCategoryItems().map((list) => ({ ...list, isDefault: false })) });
  const tasks = createTaskItems(count).slice(device.all('task').length);
  for (let first = 0; first < tasks.length; first += BATCH_SIZE) {
    await device.push({ task: tasks.slice(first, first + BATCH_SIZE) });
  }
}
