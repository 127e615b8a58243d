import { page } from 'vitest/browser';

/** Finds a button by its exact name. */
export const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
