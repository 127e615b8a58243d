import '../../tokens.css';
import '../../base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { CardMenu } from './CardMenu';
import { CardMenuBodyTab, CardMenuTab } from './CardMenuTab';

afterEach(cleanup);

const menu = (active: string) => (
  <div style={{ display: 'flex', flexDirection: 'column', blockSize: 200 }}>
    <CardMenu active={active}>
      <CardMenuTab label="main">
        <CardMenuBodyTab render={() => <p style={{ paddingBlockStart: 600 }}>Support</p>} />
      </CardMenuTab>
      <CardMenuTab label="support">
        <CardMenuBodyTab render={() => <p>Write to us</p>} />
      </CardMenuTab>
    </CardMenu>
  </div>
);
const bottom = (text: string) => screen.getByText(text).getBoundingClientRect().bottom;

test('a scrolled page slides away from where it was', async () => {
  const { rerender } = render(menu('main'));
  const body = document.querySelector('.CardMenu__body') as HTMLElement;
  body.scrollTop = 350;
  await userEvent.click(screen.getByText('Support'));
  const initial = bottom('Support');
  rerender(menu('support'));
  expect(bottom('Support')).toBeCloseTo(initial, 0);
  expect(body.scrollTop).toBe(0);
});
