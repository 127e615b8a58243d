/*
 * Checks that a click and typed text reach the intended element although the page changes between
 * the call and its effect. Each test starts the action without awaiting it, changes the page, and
 * only then waits.
 */
import { expect, onTestFinished, test } from 'vitest';
import { userEvent } from 'vitest/browser';

test('a click reaches its element although an equal one before it goes away', async () => {
  const clicked: string[] = [];
  const [first, second] = ['first', 'second'].map((id) => {
    const button = document.body.appendChild(document.createElement('button'));
    button.textContent = 'Delete';
    button.onclick = () => clicked.push(id);
    onTestFinished(() => button.remove());
    return button;
  });
  // The selector for the second of two equal buttons needs an index, which matches nothing once
  // one button is left.
  const click = userEvent.click(second as HTMLElement);
  first?.remove();
  await click;
  expect(clicked).toEqual(['second']);
});

test('typing reaches its field although an element appears before it', async () => {
  const page = document.body.appendChild(document.createElement('div'));
  onTestFinished(() => page.remove());
  page.innerHTML = '<section></section><section><input></section>';
  const field = page.querySelector('input') as HTMLInputElement;
  // The new section makes the field's section the third instead of the second.
  const typing = userEvent.type(field, 'milk');
  // The request to type is on its way by then.
  setTimeout(() => page.prepend(document.createElement('section')));
  await typing;
  expect(field.value).toBe('milk');
});
