import type { TestDevice } from '../../src/service/testing/TestDevice';

/** Returns the text and the quote of each notification about refused texts, newest first. */
export async function readRefusals(device: TestDevice): Promise<string[][]> {
  const { body } = await device.request('GET', '/me/updates/user_updates');
  const join = (items: { text: string }[]) => items.map(({ text }) => text).join('');
  return body.data.flatMap(({ text, quoteText }: Record<string, { text: string }[]>) =>
    text && quoteText ? [[join(text), join(quoteText)]] : [],
  );
}
