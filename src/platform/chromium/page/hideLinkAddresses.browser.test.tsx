/*
 * Follows two links through hovering, focus, clicks and the Enter key, with each step building on
 * the pointer and focus left by the one before.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { hideLinkAddresses } from './hideLinkAddresses';

afterEach(() => document.body.replaceChildren());

test('a link has no valid address while it is pointed at or focused, except when it is used', async () => {
  document.body.innerHTML = '<a href="#oak">Oak</a><br><a href="#ash">Ash</a><br><button>Elm</button>';
  hideLinkAddresses();
  // The placeholder address cannot be parsed, so a hidden link is listed as null.
  const listAddresses = () =>
    [...document.querySelectorAll('a')].map((link) => (URL.canParse(link.href) ? link.hash : null));
  expect(listAddresses()).toEqual(['#oak', '#ash']);

  await userEvent.hover(page.getByText('Ash'));
  expect(listAddresses()).toEqual(['#oak', null]);
  const ash = page.getByText('Ash').element() as HTMLAnchorElement;
  const handleClick = vi.fn((event: Event) => {
    event.preventDefault();
    return ash.hash;
  });
  ash.addEventListener('click', handleClick);
  ash.click();
  // The address was back before the link's own listener ran.
  expect(handleClick).toHaveReturnedWith('#ash');
  // Chromium shows a valid address as soon as the page is drawn again, and keeps it until the pointer moves.
  expect(listAddresses()).toEqual(['#oak', null]);
  // Focus moves to the first link while the pointer stays on the second, so both are hidden.
  await userEvent.tab();
  expect(listAddresses()).toEqual([null, null]);
  await userEvent.keyboard('{Enter}');
  expect(location.hash).toBe('#oak');
  // This click was not prevented, so the address is hidden again only in a later task.
  await expect.poll(listAddresses).toEqual([null, null]);

  await userEvent.click(page.getByText('Elm'));
  expect(listAddresses()).toEqual(['#oak', '#ash']);
});
