import '../tokens.css';
import '../base.css';
import { afterEach, expect, test } from 'vitest';
import { announce } from './announce';

afterEach(() => document.body.replaceChildren());

test('what only a screen reader reads does not let the whole page scroll', () => {
  const root = document.body.appendChild(document.createElement('div'));
  root.style.blockSize = '100%';
  announce('Moved');
  const { scrollHeight, clientHeight } = document.documentElement;
  expect(scrollHeight).toBe(clientHeight);
});
