import { afterEach, expect, test, vi } from 'vitest';
import { attachScrollEvent } from './attachScrollEvent';

afterEach(() => {
  document.body.replaceChildren();
});

test('one callback hears one target at a time, and the window hears all', () => {
  const [first, second] = [document.createElement('div'), document.createElement('div')];
  document.body.append(first, second);
  const scroll = (element: Element) => element.dispatchEvent(new Event('scroll'));
  const hear = vi.fn();

  const detachFirst = attachScrollEvent(first, hear);
  const detachSecond = attachScrollEvent(second, hear);
  scroll(first);
  expect(hear).not.toHaveBeenCalled();
  detachFirst();
  scroll(second);
  expect(hear).toHaveBeenCalledTimes(1);
  detachSecond();
  scroll(second);
  expect(hear).toHaveBeenCalledTimes(1);

  const detach = attachScrollEvent(window, hear);
  scroll(first);
  scroll(second);
  detach();
  scroll(first);
  expect(hear).toHaveBeenCalledTimes(3);
});
